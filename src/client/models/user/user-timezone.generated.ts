// Made from src/client/models/user/user-timezone.graphql by the build: change that file, not this one.

import { gql, type TypedDocumentNode } from '@apollo/client/core';

/** Internal type. DO NOT USE DIRECTLY. */
type Exact<T extends { [key: string]: unknown }> = { [K in keyof T]: T[K] };
/** Internal type. DO NOT USE DIRECTLY. */
export type Incremental<T> = T | { [P in keyof T]?: P extends ' $fragmentName' | '__typename' ? T[P] : never };
export type UpdateUserTimezoneVariables = Exact<{
  regionID?: number | null | undefined;
  timezone?: string | null | undefined;
}>;


export type UpdateUserTimezoneAnswer = { updateUser: { timezone: { name: string, offset: number, regionID: number } } };

export const UpdateUserTimezone: TypedDocumentNode<UpdateUserTimezoneAnswer, UpdateUserTimezoneVariables> = /* @__PURE__ */ gql(`mutation UpdateUserTimezone($regionID: Int, $timezone: Timezone) {
  updateUser(update: {regionID: $regionID, timezone: $timezone}) {
    timezone {
      name
      offset
      regionID
    }
  }
}`);
