// Made from src/components/event-pages/edit/footer/intersecting-events.graphql by the build: change that file, not this one.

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

export type IntersectingEventsVariables = Exact<{
  onlyTimeReserved: boolean;
  events: Array<EventURI> | EventURI;
}>;


export type IntersectingEventsAnswer = { intersectingEvents: Array<Array<{ uid: string, recurrenceID: string | null, title: string, calendar: { uid: string, title: string } }>> };

export const IntersectingEvents: TypedDocumentNode<IntersectingEventsAnswer, IntersectingEventsVariables> = /* @__PURE__ */ gql(`query IntersectingEvents($onlyTimeReserved: Boolean!, $events: [EventURI!]!) {
  intersectingEvents(onlyTimeReserved: $onlyTimeReserved, events: $events) {
    uid
    recurrenceID
    title
    calendar {
      uid
      title
    }
  }
}`);
