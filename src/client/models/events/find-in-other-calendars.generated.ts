// Made from src/client/models/events/find-in-other-calendars.graphql by the build: change that file, not this one.

import { gql, type TypedDocumentNode } from '@apollo/client/core';

/** Internal type. DO NOT USE DIRECTLY. */
type Exact<T extends { [key: string]: unknown }> = { [K in keyof T]: T[K] };
/** Internal type. DO NOT USE DIRECTLY. */
export type Incremental<T> = T | { [P in keyof T]?: P extends ' $fragmentName' | '__typename' ? T[P] : never };
export type EventURI = {
  uid: string;
  calendar: string;
  recurrenceID?: string | null | undefined;
};

export type FindMovedEventVariables = Exact<{
  uris: Array<EventURI> | EventURI;
}>;


export type FindMovedEventAnswer = { eventsByURIs: Array<{ recurrenceID: string | null, calendar: { uid: string } }> };

export const FindMovedEvent: TypedDocumentNode<FindMovedEventAnswer, FindMovedEventVariables> = /* @__PURE__ */ gql(`query FindMovedEvent($uris: [EventURI!]!) {
  eventsByURIs(uris: $uris) {
    recurrenceID
    calendar {
      uid
    }
  }
}`);
