// Made from src/components/event-pages/attachments/cloud/attached-files.graphql by the build: change that file, not this one.

import { gql, type TypedDocumentNode } from '@apollo/client/core';

/** Internal type. DO NOT USE DIRECTLY. */
type Exact<T extends { [key: string]: unknown }> = { [K in keyof T]: T[K] };
/** Internal type. DO NOT USE DIRECTLY. */
export type Incremental<T> = T | { [P in keyof T]?: P extends ' $fragmentName' | '__typename' ? T[P] : never };
export type AttachedFilesVariables = Exact<{
  from: string;
  to: string;
}>;


export type AttachedFilesAnswer = { events: Array<{ attaches: Array<{ shareID: string | null }> }> };

export const AttachedFiles: TypedDocumentNode<AttachedFilesAnswer, AttachedFilesVariables> = /* @__PURE__ */ gql(`query AttachedFiles($from: Time!, $to: Time!) {
  events(from: $from, to: $to, showDeclined: true) {
    attaches {
      shareID
    }
  }
}`);
