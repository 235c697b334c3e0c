// Made from src/components/event-pages/edit/loading/event-outline.graphql by the build: change that file, not this one.

import { gql, type TypedDocumentNode } from '@apollo/client/core';

/** Internal type. DO NOT USE DIRECTLY. */
type Exact<T extends { [key: string]: unknown }> = { [K in keyof T]: T[K] };
/** Internal type. DO NOT USE DIRECTLY. */
export type Incremental<T> = T | { [P in keyof T]?: P extends ' $fragmentName' | '__typename' ? T[P] : never };
export type EventOutlineVariables = Exact<{
  uid: string;
  calendar: string;
  recurrenceID?: string | null | undefined;
}>;


export type EventOutlineAnswer = { event: { title: string, from: string, to: string, fullDay: boolean } | null };

export const EventOutline: TypedDocumentNode<EventOutlineAnswer, EventOutlineVariables> = /* @__PURE__ */ gql(`query EventOutline($uid: UID!, $calendar: UID!, $recurrenceID: Time) {
  event(eventUID: $uid, calendarUID: $calendar, recurrentID: $recurrenceID) {
    title
    from
    to
    fullDay
  }
}`);
