// Made from src/client/graphql/documents/scheduling-documents.graphql by the build: change that file, not this one.

import { gql, type TypedDocumentNode } from '@apollo/client/core';

/** Internal type. DO NOT USE DIRECTLY. */
type Exact<T extends { [key: string]: unknown }> = { [K in keyof T]: T[K] };
/** Internal type. DO NOT USE DIRECTLY. */
export type Incremental<T> = T | { [P in keyof T]?: P extends ' $fragmentName' | '__typename' ? T[P] : never };
import type { AttendeeStatus, RecurrenceRange } from '@/config';
/**
 * An event is named by uid and calendar together, and both are required. The recurrenceID may be
 * absent, undefined or null, so code that reads it has to allow for all three.
 */
export type EventURI = {
  uid: string;
  calendar: string;
  recurrenceID?: string | null | undefined;
};

/**
 * Carries uid, calendar and recurrenceID flat beside the status, whereas CreateSuggestEventTime
 * takes them nested in a separate uri variable. An EventURI can be spread into this type but not
 * passed as one of its fields.
 */
export type ReactEventWithStatusInput = {
  uid: string;
  calendar: string;
  recurrenceID?: string | null | undefined;
  status: AttendeeStatus;
  comment?: string | null | undefined;
  recurrenceRange?: RecurrenceRange | null | undefined;
  setDefaultReminders?: boolean | null | undefined;
};

export type SuggestEventTimeInput = {
  from: string;
  to: string;
  comment?: string | null | undefined;
};

/**
 * Both bounds are plain strings to TypeScript, but HolidaysQuery declares them as Date! while
 * FreebusyQuery declares its own as Time!. The compiler won't notice when one form is passed for
 * the other.
 */
export type HolidaysQueryVariables = Exact<{
  from: string;
  to: string;
}>;


export type HolidaysQueryAnswer = { holidays: Array<{ kind: string, date: string }> };

export type FreebusyQueryVariables = Exact<{
  from: string;
  to: string;
  forUsers: Array<string> | string;
  excludeUID?: string | null | undefined;
  excludeRecurrenceDate?: string | null | undefined;
}>;


export type FreebusyQueryAnswer = { freebusy: Array<{ user: string, freebusy: Array<{ from: string, to: string }> }> };

export type CreateSuggestEventTimeVariables = Exact<{
  uri: EventURI;
  input: SuggestEventTimeInput;
}>;


export type CreateSuggestEventTimeAnswer = { createSuggestEventTime: { from: string, to: string, comment: string | null, author: { name: string | null, email: string } } };

export type ReactEventVariables = Exact<{
  input: ReactEventWithStatusInput;
}>;


/**
 * The whole reactEvent may be null even when the request succeeds, so check it before reading
 * status. The answer of CreateSuggestEventTime has no such case.
 */
export type ReactEventAnswer = { reactEvent: { uid: string, recurrenceID: string | null, status: AttendeeStatus, calendar: { uid: string } } | null };

export type AmpEventVariables = Exact<{ [key: string]: never; }>;


export type AmpEventAnswer = { ampEvent: { uid: string, recurrenceID: string | null, from: string, title: string, calendar: { uid: string } } | null };

/**
 * The PURE mark lets a bundler drop the parsed document where nothing imports it. The two type
 * arguments make client.query check the variables and type the answer without further annotation.
 */
export const HolidaysQuery: TypedDocumentNode<HolidaysQueryAnswer, HolidaysQueryVariables> = /* @__PURE__ */ gql(`query HolidaysQuery($from: Date!, $to: Date!) {
  holidays(from: $from, to: $to) {
    kind
    date
  }
}`);

export const FreebusyQuery: TypedDocumentNode<FreebusyQueryAnswer, FreebusyQueryVariables> = /* @__PURE__ */ gql(`query FreebusyQuery($from: Time!, $to: Time!, $forUsers: [String!]!, $excludeUID: UID, $excludeRecurrenceDate: Time) {
  freebusy(
    from: $from
    to: $to
    forUsers: $forUsers
    excludeUID: $excludeUID
    excludeRecurrenceDate: $excludeRecurrenceDate
  ) {
    user
    freebusy {
      from
      to
    }
  }
}`);

export const CreateSuggestEventTime: TypedDocumentNode<CreateSuggestEventTimeAnswer, CreateSuggestEventTimeVariables> = /* @__PURE__ */ gql(`mutation CreateSuggestEventTime($uri: EventURI!, $input: SuggestEventTimeInput!) {
  createSuggestEventTime(uri: $uri, input: $input) {
    from
    to
    author {
      name
      email
    }
    comment
  }
}`);

export const ReactEvent: TypedDocumentNode<ReactEventAnswer, ReactEventVariables> = /* @__PURE__ */ gql(`mutation ReactEvent($input: ReactEventWithStatusInput!) {
  reactEvent(input: $input) {
    uid
    calendar {
      uid
    }
    recurrenceID
    status
  }
}`);

/**
 * Takes no variables, so the caller can't choose the event: it learns which one it got from uid,
 * recurrenceID and calendar.uid in the answer.
 */
export const AmpEvent: TypedDocumentNode<AmpEventAnswer, AmpEventVariables> = /* @__PURE__ */ gql(`query AmpEvent {
  ampEvent {
    uid
    recurrenceID
    calendar {
      uid
    }
    from
    title
  }
}`);
