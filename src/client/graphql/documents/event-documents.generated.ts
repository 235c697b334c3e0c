// Made from src/client/graphql/documents/event-documents.graphql by the build: change that file, not this one.

import { gql, type TypedDocumentNode } from '@apollo/client/core';

/** Internal type. DO NOT USE DIRECTLY. */
type Exact<T extends { [key: string]: unknown }> = { [K in keyof T]: T[K] };
/** Internal type. DO NOT USE DIRECTLY. */
export type Incremental<T> = T | { [P in keyof T]?: P extends ' $fragmentName' | '__typename' ? T[P] : never };
import type { Access, AttendeeRole, AttendeeStatus, CalendarType, DescType, EventSource, RecurrenceFreq, RecurrenceRange, ReminderType, WeekDayName } from '@/config';
/**
 * Holds a single attendee under a key of its own, so a call passes `{ attendee: { email, role } }`
 * as `input`, and adding three people takes three calls.
 */
export type AppendAttendeeInput = {
  attendee: AttendeeInput;
};

/**
 * Neither `url` nor `shareID` is required, so the type accepts an attachment with no source at
 * all. The fragment EventAttaches does not select `thumb` and `isFolder`, so these two cannot be
 * filled in from a fetched event.
 */
export type AttachInput = {
  url?: string | null | undefined;
  shareID?: string | null | undefined;
  filename: string;
  size: number;
  thumb?: string | null | undefined;
  isFolder?: boolean | null | undefined;
};

export type AttendeeInput = {
  email: string;
  role: AttendeeRole;
};

/**
 * Has no `recurrenceID`, unlike DeleteEventInput and EventURI, so it cannot point at one
 * occurrence of a repeated event.
 */
export type ComplaintEventSpamInput = {
  uid: string;
  calendar: string;
};

export type CustomPropsInput = {
  intranet?: IntranetPropsInput | null | undefined;
};

/**
 * Carries the identity of the event itself, where the update mutations take a separate EventURI.
 * An event is named by `uid` together with `calendar`, and one occurrence of it by `recurrenceID`
 * as well.
 */
export type DeleteEventInput = {
  uid: string;
  recurrenceID?: string | null | undefined;
  recurrenceRange?: RecurrenceRange | null | undefined;
  calendar: string;
  comment?: string | null | undefined;
};

/**
 * Five fields are required: `uid`, `title`, `from`, `to` and `description`. The caller supplies
 * the `uid`, and an event without a description needs an empty string, since null is not accepted.
 */
export type EventInput = {
  uid: string;
  title: string;
  from: string;
  to: string;
  fullDay?: boolean | null | undefined;
  description: string;
  descType?: DescType | null | undefined;
  location?: LocationInput | null | undefined;
  calendar?: string | null | undefined;
  attendees?: Array<AttendeeInput> | null | undefined;
  reminders?: Array<ReminderInput> | null | undefined;
  attendeesCanInvite?: boolean | null | undefined;
  timeReserved?: boolean | null | undefined;
  recurrence?: RecurrenceInput | null | undefined;
  call?: string | null | undefined;
  chat?: string | null | undefined;
  attaches?: Array<AttachInput> | null | undefined;
  payload?: string | null | undefined;
  source?: EventSource | null | undefined;
  /**
   * Excluded dates are a field of the event when it is sent, but a member of `recurrence` when it
   * is read. Code that copies a fetched event has to move them, as RecurrenceInput has no place
   * for them.
   */
  exdates?: Array<string> | null | undefined;
  color?: string | null | undefined;
  note?: NoteInput | null | undefined;
  specProject?: string | null | undefined;
  customProps?: CustomPropsInput | null | undefined;
  /**
   * Plain strings here and in LocationInput, while the fragment EventConfrooms returns objects
   * with `title` and `email`. A fetched list therefore has to be mapped before it is sent back.
   */
  confrooms?: Array<string> | null | undefined;
};

export type EventURI = {
  uid: string;
  calendar: string;
  recurrenceID?: string | null | undefined;
};

export type GeoInput = {
  latitude: number;
  longitude: number;
};

export type IntranetPropsInput = {
  subtype?: string | null | undefined;
};

export type LocationInput = {
  description?: string | null | undefined;
  confrooms?: Array<string> | null | undefined;
  geo?: GeoInput | null | undefined;
};

export type NoteInput = {
  uid?: string | null | undefined;
};

/**
 * Only `freq` is required. `count` and `until` are two ways to end a series, and the type accepts
 * both, one or neither, so the choice between them has to be made before this object is built.
 */
export type RecurrenceInput = {
  freq: RecurrenceFreq;
  interval?: number | null | undefined;
  weekdays?: Array<RecurrenceWeekDayInput> | null | undefined;
  monthdays?: Array<number> | null | undefined;
  months?: Array<number> | null | undefined;
  count?: number | null | undefined;
  until?: string | null | undefined;
};

export type RecurrenceWeekDayInput = {
  day: WeekDayName;
  offset?: number | null | undefined;
};

export type ReInviteAttendeeInput = {
  attendee: ReInviteInput;
};

export type ReInviteInput = {
  email: string;
};

export type ReminderInput = {
  type: ReminderType;
  interval: number;
};

/**
 * The wrapper keeps two cases apart in an update: without it the update says nothing about the
 * location, while `{ location: null }` mentions it and gives no value. LocationInput alone would
 * have to express both through one nullable field.
 */
export type SetLocation = {
  location?: LocationInput | null | undefined;
};

/**
 * The same wrapper for the `call` of an update. EventInput takes `call` as a plain string, so the
 * value cannot be passed unchanged from one input to the other.
 */
export type SetURL = {
  url?: string | null | undefined;
};

/**
 * Every field is optional, and the event is named apart from it by an EventURI. Attendees,
 * reminders and the recurrence rule are not among the fields; attendees and reminders have
 * mutations of their own further down.
 */
export type UpdateEventInput = {
  title?: string | null | undefined;
  from?: string | null | undefined;
  to?: string | null | undefined;
  fullDay?: boolean | null | undefined;
  description?: string | null | undefined;
  descType?: DescType | null | undefined;
  location?: SetLocation | null | undefined;
  timeReserved?: boolean | null | undefined;
  call?: SetURL | null | undefined;
  chat?: string | null | undefined;
  attaches?: Array<AttachInput> | null | undefined;
  comment?: string | null | undefined;
  payload?: string | null | undefined;
  attendeesCanInvite?: boolean | null | undefined;
  note?: NoteInput | null | undefined;
  confrooms?: Array<string> | null | undefined;
};

/**
 * The event's identifier is called `event` here, not `uid` as in EventURI. `reminders` may be an
 * empty array but not null or absent.
 */
export type UpdateRemindersInput = {
  event: string;
  recurrenceID?: string | null | undefined;
  calendar: string;
  reminders: Array<ReminderInput>;
};

/**
 * `descType` is optional for TypeScript whatever the flags are, but a document built with that
 * part declares it as `String!`. The caller has to pass it then, because the compiler will not ask
 * for it.
 */
export type FetchEventVariables = Exact<{
  eventUID: string;
  calendarUID: string;
  recurrentID?: string | null | undefined;
  firstAttendees?: number | null | undefined;
  descType?: string | null | undefined;
}>;


/**
 * The intersections at the end stand for the fragments that a build may leave out, so their fields
 * are optional. For `note`, undefined means not asked for and null means asked for and empty. The
 * event as a whole may be null too.
 */
export type FetchEventAnswer = { event: { uid: string, title: string, from: string, to: string, fullDay: boolean, recurrenceID: string | null, status: AttendeeStatus, call: string | null, color: string, description: string, access: Access, isVirtual: boolean, isOrganizer: boolean, isDeleted: boolean, source: EventSource, attendeesCanInvite: boolean, updatedAt: string, attendeesCount: number, calendar: { uid: string, color: string, isMLCostil: boolean, type: CalendarType, title: string, owner: { email: string, name: string | null } }, inviteMessageInfo: { uidl: string, folderID: string, threadID: string, from: string, subject: string } | null, inviteMessageAttaches: Array<{ path: string, folderID: string, name: string }> | null, customProps: { specProject: string | null, MLPhone: string | null, MLData: { type: string | null, subtype: string | null } | null } | null, attendeesConnection: { edges: Array<{ cursor: string, node: { status: AttendeeStatus, role: AttendeeRole, isOrganizer: boolean, user: { name: string | null, email: string } } }>, pageInfo: { hasNextPage: boolean } }, reminders: Array<{ type: ReminderType, interval: number }> | null, recurrence: { freq: RecurrenceFreq, interval: number | null, monthdays: Array<number> | null, months: Array<number> | null, count: number | null, until: string | null, exdates: Array<string> | null, weekdays: Array<{ day: WeekDayName, offset: number | null }> | null } | null, organizer: { email: string, name: string | null, role: AttendeeRole, status: AttendeeStatus }, location: { description: string | null, geo: { latitude: number, longitude: number } | null } | null, attaches: Array<{ url: string | null, shareID: string | null, filename: string, size: number }> } & { note?: { uid: string } | null } & { suggestsEventTime?: Array<{ from: string, to: string, comment: string | null, author: { email: string, name: string | null } }> } & { hasConfrooms?: boolean, confrooms?: Array<{ title: string, email: string }> } & { descType?: DescType | null } | null };

/**
 * One of the fragments that FetchEvent, FetchEvents and CreateEvent have in common. A function
 * that takes this type accepts an event from any of the three.
 */
export type EventInfo = { uid: string, title: string, from: string, to: string, fullDay: boolean, recurrenceID: string | null, status: AttendeeStatus, call: string | null, color: string, description: string, access: Access, isVirtual: boolean, isOrganizer: boolean, isDeleted: boolean, source: EventSource, attendeesCanInvite: boolean, updatedAt: string, calendar: { uid: string, color: string, isMLCostil: boolean, type: CalendarType, title: string, owner: { email: string, name: string | null } }, inviteMessageInfo: { uidl: string, folderID: string, threadID: string, from: string, subject: string } | null, inviteMessageAttaches: Array<{ path: string, folderID: string, name: string }> | null, customProps: { specProject: string | null, MLPhone: string | null, MLData: { type: string | null, subtype: string | null } | null } | null };

/**
 * `edges` is limited by `$firstAttendees`, so its length can be below `attendeesCount`. With a
 * limit of 10 and 25 attendees there are at most 10 edges, and `hasNextPage` tells whether to go
 * on with FetchAttendeesEvent.
 */
export type EventAttendees = { attendeesCount: number, attendeesConnection: { edges: Array<{ cursor: string, node: { status: AttendeeStatus, role: AttendeeRole, isOrganizer: boolean, user: { name: string | null, email: string } } }>, pageInfo: { hasNextPage: boolean } } };

export type EventReminders = { reminders: Array<{ type: ReminderType, interval: number }> | null };

export type EventRecurrence = { recurrence: { freq: RecurrenceFreq, interval: number | null, monthdays: Array<number> | null, months: Array<number> | null, count: number | null, until: string | null, exdates: Array<string> | null, weekdays: Array<{ day: WeekDayName, offset: number | null }> | null } | null };

export type EventOrganizer = { organizer: { email: string, name: string | null, role: AttendeeRole, status: AttendeeStatus } };

export type EventLocation = { location: { description: string | null, geo: { latitude: number, longitude: number } | null } | null };

export type EventAttaches = { attaches: Array<{ url: string | null, shareID: string | null, filename: string, size: number }> };

/**
 * In the types of the optional fragments the fields are required, because data of this type comes
 * from a document that includes the fragment. In the answers the same fields have a question mark.
 */
export type EventNote = { note: { uid: string } | null };

export type EventTimeSuggests = { suggestsEventTime: Array<{ from: string, to: string, comment: string | null, author: { email: string, name: string | null } }> };

export type EventConfrooms = { hasConfrooms: boolean, confrooms: Array<{ title: string, email: string }> };

/**
 * Describes only the field in the answer. The `descType` variable that the fetch documents can
 * send is switched by a part of its own.
 */
export type EventDescType = { descType: DescType | null };

/**
 * `calendars` also accepts a lone string, because GraphQL turns a single value into a list of one:
 * `'a'` is sent for `['a']`. Leaving it out is allowed here, but not in FetchEventsEtagsVariables.
 */
export type FetchEventsVariables = Exact<{
  from: string;
  to: string;
  calendars?: Array<string> | string | null | undefined;
  firstAttendees?: number | null | undefined;
  showDeclined?: boolean | null | undefined;
  first?: number | null | undefined;
  /**
   * The document gives this a default of true, which applies only when the variable is absent. An
   * explicit null replaces the default and reaches the server as null.
   */
  buildVirtual?: boolean | null | undefined;
  descType?: string | null | undefined;
}>;


export type FetchEventsAnswer = { events: Array<{ uid: string, title: string, from: string, to: string, fullDay: boolean, recurrenceID: string | null, status: AttendeeStatus, call: string | null, color: string, description: string, access: Access, isVirtual: boolean, isOrganizer: boolean, isDeleted: boolean, source: EventSource, attendeesCanInvite: boolean, updatedAt: string, attendeesCount: number, calendar: { uid: string, color: string, isMLCostil: boolean, type: CalendarType, title: string, owner: { email: string, name: string | null } }, inviteMessageInfo: { uidl: string, folderID: string, threadID: string, from: string, subject: string } | null, inviteMessageAttaches: Array<{ path: string, folderID: string, name: string }> | null, customProps: { specProject: string | null, MLPhone: string | null, MLData: { type: string | null, subtype: string | null } | null } | null, attendeesConnection: { edges: Array<{ cursor: string, node: { status: AttendeeStatus, role: AttendeeRole, isOrganizer: boolean, user: { name: string | null, email: string } } }>, pageInfo: { hasNextPage: boolean } }, reminders: Array<{ type: ReminderType, interval: number }> | null, recurrence: { freq: RecurrenceFreq, interval: number | null, monthdays: Array<number> | null, months: Array<number> | null, count: number | null, until: string | null, exdates: Array<string> | null, weekdays: Array<{ day: WeekDayName, offset: number | null }> | null } | null, organizer: { email: string, name: string | null, role: AttendeeRole, status: AttendeeStatus }, location: { description: string | null, geo: { latitude: number, longitude: number } | null } | null, attaches: Array<{ url: string | null, shareID: string | null, filename: string, size: number }> } & { note?: { uid: string } | null } & { suggestsEventTime?: Array<{ from: string, to: string, comment: string | null, author: { email: string, name: string | null } }> } & { hasConfrooms?: boolean, confrooms?: Array<{ title: string, email: string }> } & { descType?: DescType | null }> };

/**
 * Without `firstAttendees` and `showDeclined`: the light query selects no attendees and does not
 * pass the other argument.
 */
export type FetchEventsLiteVariables = Exact<{
  from: string;
  to: string;
  calendars?: Array<string> | string | null | undefined;
  first?: number | null | undefined;
  descType?: string | null | undefined;
}>;


/**
 * Has the times, the identity and the calendar's colour, but neither `title` nor `status`, so it
 * cannot stand in for EventInfo. None of the optional fragments is part of it, hence no
 * intersections.
 */
export type FetchEventsLiteAnswer = { events: Array<{ uid: string, from: string, to: string, fullDay: boolean, recurrenceID: string | null, isDeleted: boolean, calendar: { isMLCostil: boolean, uid: string, color: string, type: CalendarType } }> };

/**
 * `cursor` is the `cursor` of the last edge already held; without it the list starts from the
 * beginning. The other variables have to name the same event, occurrence included, for the pages
 * to belong together.
 */
export type FetchAttendeesEventVariables = Exact<{
  eventUID: string;
  calendarUID: string;
  recurrentID?: string | null | undefined;
  firstAttendees?: number | null | undefined;
  cursor?: string | null | undefined;
}>;


/**
 * The nodes have no `isOrganizer`, which those of EventAttendees do have. After pages are joined,
 * code cannot count on finding it on every attendee.
 */
export type FetchAttendeesEventAnswer = { event: { attendeesConnection: { edges: Array<{ cursor: string, node: { status: AttendeeStatus, role: AttendeeRole, user: { name: string | null, email: string } } }>, pageInfo: { hasNextPage: boolean } } } | null };

export type CreateEventVariables = Exact<{
  input: EventInput;
  firstAttendees?: number | null | undefined;
}>;


/**
 * The same shape as one event of FetchEvents, optional parts included, but it may be null, so
 * check it before adding it to anything.
 */
export type CreateEventAnswer = { createEvent: { uid: string, title: string, from: string, to: string, fullDay: boolean, recurrenceID: string | null, status: AttendeeStatus, call: string | null, color: string, description: string, access: Access, isVirtual: boolean, isOrganizer: boolean, isDeleted: boolean, source: EventSource, attendeesCanInvite: boolean, updatedAt: string, attendeesCount: number, calendar: { uid: string, color: string, isMLCostil: boolean, type: CalendarType, title: string, owner: { email: string, name: string | null } }, inviteMessageInfo: { uidl: string, folderID: string, threadID: string, from: string, subject: string } | null, inviteMessageAttaches: Array<{ path: string, folderID: string, name: string }> | null, customProps: { specProject: string | null, MLPhone: string | null, MLData: { type: string | null, subtype: string | null } | null } | null, attendeesConnection: { edges: Array<{ cursor: string, node: { status: AttendeeStatus, role: AttendeeRole, isOrganizer: boolean, user: { name: string | null, email: string } } }>, pageInfo: { hasNextPage: boolean } }, reminders: Array<{ type: ReminderType, interval: number }> | null, recurrence: { freq: RecurrenceFreq, interval: number | null, monthdays: Array<number> | null, months: Array<number> | null, count: number | null, until: string | null, exdates: Array<string> | null, weekdays: Array<{ day: WeekDayName, offset: number | null }> | null } | null, organizer: { email: string, name: string | null, role: AttendeeRole, status: AttendeeStatus }, location: { description: string | null, geo: { latitude: number, longitude: number } | null } | null, attaches: Array<{ url: string | null, shareID: string | null, filename: string, size: number }> } & { note?: { uid: string } | null } & { suggestsEventTime?: Array<{ from: string, to: string, comment: string | null, author: { email: string, name: string | null } }> } & { hasConfrooms?: boolean, confrooms?: Array<{ title: string, email: string }> } & { descType?: DescType | null } | null };

export type DeleteEventVariables = Exact<{
  event: DeleteEventInput;
}>;


/**
 * Returns just what identifies an event: `uid`, `recurrenceID` and the calendar's `uid`. That is
 * enough to find the matching entry in data already loaded.
 */
export type DeleteEventAnswer = { deleteEvent: { uid: string, recurrenceID: string | null, calendar: { uid: string } } | null };

export type ComplaintSpamVariables = Exact<{
  event: ComplaintEventSpamInput;
}>;


/**
 * `calendar` is a plain string here, not an object with a `uid` as in the other event answers.
 */
export type ComplaintSpamAnswer = { complaintSpam: { uid: string, calendar: string } | null };

export type UpdateEventNoteVariables = Exact<{
  event: UpdateEventInput;
  uri: EventURI;
  recurrenceRange?: RecurrenceRange | null | undefined;
}>;


export type UpdateEventNoteAnswer = { updateEvent: { uid: string, calendar: { uid: string }, note: { uid: string } | null } | null };

export type ChangeOrganizerVariables = Exact<{
  uri: EventURI;
  user: string;
}>;


export type ChangeOrganizerAnswer = { changeOrganizer: { name: string } | null };

export type AppendAttendeeVariables = Exact<{
  uri: EventURI;
  input: AppendAttendeeInput;
  recurrenceRange?: RecurrenceRange | null | undefined;
}>;


/**
 * The attendees come without the event they belong to, and `name` is never null here, unlike the
 * names of attendees in a fetched event.
 */
export type AppendAttendeeAnswer = { appendAttendee: Array<{ email: string, name: string, role: AttendeeRole, status: AttendeeStatus }> };

export type ReInviteAttendeeVariables = Exact<{
  uri: EventURI;
  input: ReInviteAttendeeInput;
  recurrenceRange?: RecurrenceRange | null | undefined;
}>;


export type ReInviteAttendeeAnswer = { reInviteAttendee: Array<{ email: string, name: string, role: AttendeeRole, status: AttendeeStatus }> };

export type UpdateRemindersVariables = Exact<{
  input: UpdateRemindersInput;
}>;


/**
 * Both the list and each entry in it can be null, so filter the entries before treating them as
 * reminders.
 */
export type UpdateRemindersAnswer = { updateReminders: Array<{ type: ReminderType, interval: number } | null> | null };

export type FetchEventsEtagsVariables = Exact<{
  from: string;
  to: string;
  calendars: Array<string> | string;
}>;


/**
 * The smallest answer that still tells occurrences apart: `uid`, `recurrenceID` and calendar say
 * which event it is, and `updatedAt` can be compared with a stored copy to see whether that copy
 * is out of date.
 */
export type FetchEventsEtagsAnswer = { events: Array<{ uid: string, recurrenceID: string | null, updatedAt: string, calendar: { uid: string } }> };

/**
 * `descType` and `EventDescType` are separate switches. The first adds the variable and the
 * argument, the second adds the field to the answer. With the first off and the second on, the
 * text has no `$descType` but still selects `descType`.
 */
export function buildFetchEvent(parts: { descType: boolean; EventNote: boolean; EventTimeSuggests: boolean; EventConfrooms: boolean; EventDescType: boolean }): TypedDocumentNode<FetchEventAnswer, FetchEventVariables> {
  // Each inserted piece brings its own comma or line break, so a part that is off leaves no gap
  // behind. A fragment's name occurs twice, as a spread and as a definition, and both must hang on
  // the same part or the document is invalid.
  return /* @__PURE__ */ gql(`query FetchEvent($eventUID: UID!, $calendarUID: UID!, $recurrentID: Time, $firstAttendees: Int${parts.descType ? ", $descType: String!" : ''}) {
  event(
    eventUID: $eventUID
    calendarUID: $calendarUID
    recurrentID: $recurrentID${parts.descType ? "\n    descType: $descType" : ''}
  ) {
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

/**
 * Takes the same parts as buildFetchEvent. Both should get the same values, so that an event from
 * the list and one fetched alone have the same fields.
 */
export function buildFetchEvents(parts: { descType: boolean; EventNote: boolean; EventTimeSuggests: boolean; EventConfrooms: boolean; EventDescType: boolean }): TypedDocumentNode<FetchEventsAnswer, FetchEventsVariables> {
  // The fragment texts repeat those of FetchEvent. `gql` warns when one fragment name comes with
  // two different texts, so a change has to reach every copy. Inside fields such as `reminders`
  // there is no alias, argument or directive, which `isPlainField` requires before
  // `foldWholeFields` may drop their selections; adding one sends that field back to ordinary
  // cache reading.
  return /* @__PURE__ */ gql(`query FetchEvents($from: Time!, $to: Time!, $calendars: [UID!], $firstAttendees: Int, $showDeclined: Boolean, $first: Int, $buildVirtual: Boolean = true${parts.descType ? ", $descType: String!" : ''}) {
  events(
    from: $from
    to: $to
    calendars: $calendars
    showDeclined: $showDeclined
    first: $first
    buildVirtual: $buildVirtual${parts.descType ? "\n    descType: $descType" : ''}
  ) {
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

/**
 * Needs only the `descType` part, as it spreads no fragments. For the same reason
 * `foldWholeFields`, which changes nothing but fragments on Event, leaves its selection as it is.
 */
export function buildFetchEventsLite(parts: { descType: boolean }): TypedDocumentNode<FetchEventsLiteAnswer, FetchEventsLiteVariables> {
  // `buildVirtual` is fixed to true in the text, so unlike in FetchEvents a caller cannot turn it
  // off.
  return /* @__PURE__ */ gql(`query FetchEventsLite($from: Time!, $to: Time!, $calendars: [UID!], $first: Int${parts.descType ? ", $descType: String!" : ''}) {
  events(
    from: $from
    to: $to
    calendars: $calendars
    first: $first
    buildVirtual: true${parts.descType ? "\n    descType: $descType" : ''}
  ) {
    uid
    from
    to
    fullDay
    recurrenceID
    calendar {
      isMLCostil
      uid
      color
      type
    }
    isDeleted
  }
}`);
}

/**
 * Reads further pages of one event's attendees: `after` takes the cursor at which the previous
 * page ended. The selection is in the query itself and not in a fragment on Event, so
 * `foldWholeFields` does not touch it.
 */
export const FetchAttendeesEvent: TypedDocumentNode<FetchAttendeesEventAnswer, FetchAttendeesEventVariables> = /* @__PURE__ */ gql(`query FetchAttendeesEvent($eventUID: UID!, $calendarUID: UID!, $recurrentID: Time, $firstAttendees: Int, $cursor: Cursor) {
  event(eventUID: $eventUID, calendarUID: $calendarUID, recurrentID: $recurrentID) {
    attendeesConnection(first: $firstAttendees, after: $cursor) {
      edges {
        node {
          user {
            name
            email
          }
          status
          role
        }
        cursor
      }
      pageInfo {
        hasNextPage
      }
    }
  }
}`);

/**
 * Has no `descType` part, since this mutation declares no such variable; the format of a new
 * description travels inside EventInput. The other parts should match those of the fetch builders,
 * or a created event lacks fields that those queries read.
 */
export function buildCreateEvent(parts: { EventNote: boolean; EventTimeSuggests: boolean; EventConfrooms: boolean; EventDescType: boolean }): TypedDocumentNode<CreateEventAnswer, CreateEventVariables> {
  // `$firstAttendees` is not used by `createEvent` itself but by the fragment EventAttendees. It
  // has to be declared here all the same, because a fragment can use only the variables of the
  // operation that spreads it.
  return /* @__PURE__ */ gql(`mutation CreateEvent($input: EventInput!, $firstAttendees: Int) {
  createEvent(event: $input) {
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

/**
 * `recurrenceID` is selected along with `uid` because occurrences of one series share the `uid`;
 * without it the answer would not show which of them was meant.
 */
export const DeleteEvent: TypedDocumentNode<DeleteEventAnswer, DeleteEventVariables> = /* @__PURE__ */ gql(`mutation DeleteEvent($event: DeleteEventInput!) {
  deleteEvent(event: $event) {
    uid
    recurrenceID
    calendar {
      uid
    }
  }
}`);

/**
 * The variable is called `$event`, but the argument it fills is `input`. Callers see only the
 * variable's name.
 */
export const ComplaintSpam: TypedDocumentNode<ComplaintSpamAnswer, ComplaintSpamVariables> = /* @__PURE__ */ gql(`mutation ComplaintSpam($event: ComplaintEventSpamInput!) {
  complaintSpam(input: $event) {
    uid
    calendar
  }
}`);

/**
 * Accepts a whole UpdateEventInput but selects only the note and the identity. Other fields
 * changed through it do not come back, so the cached event keeps their old values until it is
 * fetched again. `note` is selected whatever parts the builders got.
 */
export const UpdateEventNote: TypedDocumentNode<UpdateEventNoteAnswer, UpdateEventNoteVariables> = /* @__PURE__ */ gql(`mutation UpdateEventNote($event: UpdateEventInput!, $uri: EventURI!, $recurrenceRange: RecurrenceRange) {
  updateEvent(event: $event, uri: $uri, recurrenceRange: $recurrenceRange) {
    uid
    calendar {
      uid
    }
    note {
      uid
    }
  }
}`);

/**
 * Only the name comes back, so neither the event nor the attendees' roles in the cache change
 * through this answer; fetch the event again to see them.
 */
export const ChangeOrganizer: TypedDocumentNode<ChangeOrganizerAnswer, ChangeOrganizerVariables> = /* @__PURE__ */ gql(`mutation ChangeOrganizer($uri: EventURI!, $user: String!) {
  changeOrganizer(uri: $uri, user: $user) {
    name
  }
}`);

/**
 * `$recurrenceRange` defaults to `ALL` when it is left out. Passing null is not the same as
 * leaving it out: null replaces the default.
 */
export const AppendAttendee: TypedDocumentNode<AppendAttendeeAnswer, AppendAttendeeVariables> = /* @__PURE__ */ gql(`mutation AppendAttendee($uri: EventURI!, $input: AppendAttendeeInput!, $recurrenceRange: RecurrenceRange = ALL) {
  appendAttendee(uri: $uri, input: $input, recurrenceRange: $recurrenceRange) {
    email
    name
    role
    status
  }
}`);

/**
 * Treats `$recurrenceRange` as AppendAttendee does, but its input names the attendee by email
 * alone, without a role.
 */
export const ReInviteAttendee: TypedDocumentNode<ReInviteAttendeeAnswer, ReInviteAttendeeVariables> = /* @__PURE__ */ gql(`mutation ReInviteAttendee($uri: EventURI!, $input: ReInviteAttendeeInput!, $recurrenceRange: RecurrenceRange = ALL) {
  reInviteAttendee(uri: $uri, input: $input, recurrenceRange: $recurrenceRange) {
    email
    name
    role
    status
  }
}`);

/**
 * The answer is a list of reminders with nothing to say whose they are. Apollo cannot connect it
 * to a cached event, so the caller has to write it there, using the identifiers it sent.
 */
export const UpdateReminders: TypedDocumentNode<UpdateRemindersAnswer, UpdateRemindersVariables> = /* @__PURE__ */ gql(`mutation UpdateReminders($input: UpdateRemindersInput!) {
  updateReminders(input: $input) {
    type
    interval
  }
}`);

/**
 * Two arguments are fixed, not variables: declined events are included and `buildVirtual` is off.
 * A comparison with the results of FetchEvents has to allow for that, since that query leaves both
 * to its caller and defaults to building virtual events.
 */
export const FetchEventsEtags: TypedDocumentNode<FetchEventsEtagsAnswer, FetchEventsEtagsVariables> = /* @__PURE__ */ gql(`query FetchEventsEtags($from: Time!, $to: Time!, $calendars: [UID!]!) {
  events(
    from: $from
    to: $to
    calendars: $calendars
    showDeclined: true
    buildVirtual: false
  ) {
    uid
    calendar {
      uid
    }
    recurrenceID
    updatedAt
  }
}`);
