// Made from src/components/calendars/public-day/public-events.graphql by the build: change that file, not this one.

import { gql, type TypedDocumentNode } from '@apollo/client/core';

/** Internal type. DO NOT USE DIRECTLY. */
type Exact<T extends { [key: string]: unknown }> = { [K in keyof T]: T[K] };
/** Internal type. DO NOT USE DIRECTLY. */
export type Incremental<T> = T | { [P in keyof T]?: P extends ' $fragmentName' | '__typename' ? T[P] : never };
export type PublicEventsVariables = Exact<{
  from: string;
  to: string;
  token: string;
}>;


export type PublicEventsAnswer = { publicEvents: Array<{ uid: string, from: string, to: string, fullDay: boolean, recurrenceID: string | null, calendar: { uid: string } }> };

export const PublicEvents: TypedDocumentNode<PublicEventsAnswer, PublicEventsVariables> = /* @__PURE__ */ gql(`query PublicEvents($from: Time!, $to: Time!, $token: String!) {
  publicEvents(from: $from, to: $to, token: $token) {
    uid
    from
    to
    fullDay
    calendar {
      uid
    }
    recurrenceID
  }
}`);
