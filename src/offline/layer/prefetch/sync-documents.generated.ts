// Made from src/offline/layer/prefetch/sync-documents.graphql by the build: change that file, not this one.

import { gql, type TypedDocumentNode } from '@apollo/client/core';

/** Internal type. DO NOT USE DIRECTLY. */
type Exact<T extends { [key: string]: unknown }> = { [K in keyof T]: T[K] };
/** Internal type. DO NOT USE DIRECTLY. */
export type Incremental<T> = T | { [P in keyof T]?: P extends ' $fragmentName' | '__typename' ? T[P] : never };
import type { Access, AttendeeRole, AttendeeStatus, CalendarType, DescType, EventSource, RecurrenceFreq, ReminderType, WeekDayName } from '@/config';
/**
 * Names one event for the query by URIs. The uid and the calendar are both required, so a uid
 * alone does not make a reference.
 */
export type EventURI = {
  uid: string;
  calendar: string;
  /**
   * May be left out or null; in the answer the field of this name is null or a string, but is
   * present.
   */
  recurrenceID?: string | null | undefined;
};

/**
 * The query takes no variables. The `never` values rule out any named one, and the caller passes
 * an empty object.
 */
export type FetchCalendarsEtagsVariables = Exact<{ [key: string]: never; }>;


/**
 * One pair for each calendar in the answer. The caldav task compares these etags first and stores
 * them after the events, so both fields have to stay in the query.
 */
export type FetchCalendarsEtagsAnswer = { calendars: Array<{ uid: string, etag: string }> };

/**
 * `uris` is required by the query, while `firstAttendees` may be missing or null.
 */
export type FetchEventsByUrisVariables = Exact<{
  /**
   * GraphQL accepts a single value where a list is expected and reads it as a list of one, which
   * is why both forms are allowed.
   */
  uris: Array<EventURI> | EventURI;
  firstAttendees?: number | null | undefined;
}>;


/**
 * Members from the fragments that are in the document every time are required. Those from the four
 * switchable fragments are optional, because the document is put together at run time. For `note`
 * and `descType` this makes two cases: undefined means that the fragment was not asked for, null
 * that it was asked for and came back without a value.
 */
export type FetchEventsByUrisAnswer = { eventsByURIs: Array<{ uid: string, title: string, from: string, to: string, fullDay: boolean, recurrenceID: string | null, status: AttendeeStatus, call: string | null, color: string, description: string, access: Access, isVirtual: boolean, isOrganizer: boolean, isDeleted: boolean, source: EventSource, attendeesCanInvite: boolean, updatedAt: string, attendeesCount: number, calendar: { uid: string, color: string, isMLCostil: boolean, type: CalendarType, title: string, owner: { email: string, name: string | null } }, inviteMessageInfo: { uidl: string, folderID: string, threadID: string, from: string, subject: string } | null, inviteMessageAttaches: Array<{ path: string, folderID: string, name: string }> | null, customProps: { specProject: string | null, MLPhone: string | null, MLData: { type: string | null, subtype: string | null } | null } | null, attendeesConnection: { edges: Array<{ cursor: string, node: { status: AttendeeStatus, role: AttendeeRole, isOrganizer: boolean, user: { name: string | null, email: string } } }>, pageInfo: { hasNextPage: boolean } }, reminders: Array<{ type: ReminderType, interval: number }> | null, recurrence: { freq: RecurrenceFreq, interval: number | null, monthdays: Array<number> | null, months: Array<number> | null, count: number | null, until: string | null, exdates: Array<string> | null, weekdays: Array<{ day: WeekDayName, offset: number | null }> | null } | null, organizer: { email: string, name: string | null, role: AttendeeRole, status: AttendeeStatus }, location: { description: string | null, geo: { latitude: number, longitude: number } | null } | null, attaches: Array<{ url: string | null, shareID: string | null, filename: string, size: number }> } & { note?: { uid: string } | null } & { suggestsEventTime?: Array<{ from: string, to: string, comment: string | null, author: { email: string, name: string | null } }> } & { hasConfrooms?: boolean, confrooms?: Array<{ title: string, email: string }> } & { descType?: DescType | null }> };

/**
 * The core fields of an event, part of every document that the builder below makes. `updatedAt`
 * and the calendar's uid also appear in the event tags that the caldav task compares.
 */
export type EventInfo = { uid: string, title: string, from: string, to: string, fullDay: boolean, recurrenceID: string | null, status: AttendeeStatus, call: string | null, color: string, description: string, access: Access, isVirtual: boolean, isOrganizer: boolean, isDeleted: boolean, source: EventSource, attendeesCanInvite: boolean, updatedAt: string, calendar: { uid: string, color: string, isMLCostil: boolean, type: CalendarType, title: string, owner: { email: string, name: string | null } }, inviteMessageInfo: { uidl: string, folderID: string, threadID: string, from: string, subject: string } | null, inviteMessageAttaches: Array<{ path: string, folderID: string, name: string }> | null, customProps: { specProject: string | null, MLPhone: string | null, MLData: { type: string | null, subtype: string | null } | null } | null };

/**
 * The edges are one page, whose size is set by `firstAttendees`. If that is 50 and more people
 * follow, `hasNextPage` is true and the list is incomplete, so its length must not be taken for
 * the number of attendees.
 */
export type EventAttendees = { attendeesCount: number, attendeesConnection: { edges: Array<{ cursor: string, node: { status: AttendeeStatus, role: AttendeeRole, isOrganizer: boolean, user: { name: string | null, email: string } } }>, pageInfo: { hasNextPage: boolean } } };

/**
 * The list itself may be null, so check it before going through the entries.
 */
export type EventReminders = { reminders: Array<{ type: ReminderType, interval: number }> | null };

/**
 * Null as a whole for an event without a recurrence. Within a rule only `freq` is certain to be
 * there; the interval, the lists and both ways of ending it, `count` and `until`, may be null.
 */
export type EventRecurrence = { recurrence: { freq: RecurrenceFreq, interval: number | null, monthdays: Array<number> | null, months: Array<number> | null, count: number | null, until: string | null, exdates: Array<string> | null, weekdays: Array<{ day: WeekDayName, offset: number | null }> | null } | null };

export type EventOrganizer = { organizer: { email: string, name: string | null, role: AttendeeRole, status: AttendeeStatus } };

/**
 * Null is possible on two levels: there may be no location, or one with a description and no
 * coordinates. If `geo` is there, it has both numbers.
 */
export type EventLocation = { location: { description: string | null, geo: { latitude: number, longitude: number } | null } | null };

/**
 * Neither `url` nor `shareID` is certain to be there, but the name and the size are.
 */
export type EventAttaches = { attaches: Array<{ url: string | null, shareID: string | null, filename: string, size: number }> };

/**
 * Here the member is required, since this type describes the fragment itself. The whole answer
 * makes it optional, and the same goes for the three other switchable fragments.
 */
export type EventNote = { note: { uid: string } | null };

export type EventTimeSuggests = { suggestsEventTime: Array<{ from: string, to: string, comment: string | null, author: { email: string, name: string | null } }> };

export type EventConfrooms = { hasConfrooms: boolean, confrooms: Array<{ title: string, email: string }> };

export type EventDescType = { descType: DescType | null };

/**
 * `onlyAccepted: false` asks for calendars that have not been accepted too. The text has no
 * switchable parts, so one document serves all calls. The pure mark lets a bundler drop the
 * document where nothing uses it.
 */
export const FetchCalendarsEtags: TypedDocumentNode<FetchCalendarsEtagsAnswer, FetchCalendarsEtagsVariables> = /* @__PURE__ */ gql(`query FetchCalendarsEtags {
  calendars(onlyAccepted: false) {
    uid
    etag
  }
}`);

/**
 * Builds the query from seven fixed fragments and up to four optional ones. Each flag is read
 * twice, once for the spread inside the event and once for the fragment's definition at the end.
 * The two must agree, because GraphQL rejects a spread without its definition and a definition
 * that is not used.
 */
export function buildFetchEventsByUris(parts: { EventNote: boolean; EventTimeSuggests: boolean; EventConfrooms: boolean; EventDescType: boolean }): TypedDocumentNode<FetchEventsByUrisAnswer, FetchEventsByUrisVariables> {
  // With just `EventNote` set, its spread follows that of `EventAttaches` and one definition is
  // added after the last fixed fragment; the other three flags add empty text. `gql` caches by the
  // text, so equal flags lead to the same parsed document.
  return /* @__PURE__ */ gql(`query FetchEventsByUris($uris: [EventURI!]!, $firstAttendees: Int) {
  eventsByURIs(uris: $uris) {
    ...EventInfo
    ...EventAttendees
    ...EventReminders
    ...EventRecurrence
    ...EventOrganizer
    ...EventLocation
    ...EventAttaches${parts.EventNote ? "\n    ...EventNote" : ''}${parts.EventTimeSuggests ? "\n    ...EventTimeSuggests" : ''}${parts.EventConfrooms ? "\n    ...EventConfrooms" : ''}${parts.EventDescType ? "\n    ...EventDescType" : ''}
  }
}

fragment EventInfo on Event {
  uid
  title
  from
  to
  fullDay
  recurrenceID
  status
  call
  color
  description
  calendar {
    uid
    color
    isMLCostil
    type
    title
    owner {
      email
      name
    }
  }
  access
  isVirtual
  isOrganizer
  isDeleted
  inviteMessageInfo {
    uidl
    folderID
    threadID
    from
    subject
  }
  inviteMessageAttaches {
    path
    folderID
    name
  }
  source
  customProps {
    specProject
    MLPhone
    MLData {
      type
      subtype
    }
  }
  attendeesCanInvite
  updatedAt
}

fragment EventAttendees on Event {
  attendeesCount
  attendeesConnection(first: $firstAttendees) {
    edges {
      node {
        user {
          name
          email
        }
        status
        role
        isOrganizer
      }
      cursor
    }
    pageInfo {
      hasNextPage
    }
  }
}

fragment EventReminders on Event {
  reminders {
    type
    interval
  }
}

fragment EventRecurrence on Event {
  recurrence {
    freq
    interval
    weekdays {
      day
      offset
    }
    monthdays
    months
    count
    until
    exdates
  }
}

fragment EventOrganizer on Event {
  organizer {
    email
    name
    role
    status
  }
}

fragment EventLocation on Event {
  location {
    description
    geo {
      latitude
      longitude
    }
  }
}

fragment EventAttaches on Event {
  attaches {
    url
    shareID
    filename
    size
  }
}${parts.EventNote ? "\n\nfragment EventNote on Event {\n  note {\n    uid\n  }\n}" : ''}${parts.EventTimeSuggests ? "\n\nfragment EventTimeSuggests on Event {\n  suggestsEventTime {\n    from\n    to\n    author {\n      email\n      name\n    }\n    comment\n  }\n}" : ''}${parts.EventConfrooms ? "\n\nfragment EventConfrooms on Event {\n  hasConfrooms\n  confrooms {\n    title\n    email\n  }\n}" : ''}${parts.EventDescType ? "\n\nfragment EventDescType on Event {\n  descType\n}" : ''}`);
}
