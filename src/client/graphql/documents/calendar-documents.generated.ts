// Made from src/client/graphql/documents/calendar-documents.graphql by the build: change that file, not this one.

import { gql, type TypedDocumentNode } from '@apollo/client/core';

/** Internal type. DO NOT USE DIRECTLY. */
type Exact<T extends { [key: string]: unknown }> = { [K in keyof T]: T[K] };
/** Internal type. DO NOT USE DIRECTLY. */
export type Incremental<T> = T | { [P in keyof T]?: P extends ' $fragmentName' | '__typename' ? T[P] : never };
import type { Access, AccessInput, AttendeeStatus, CalendarType, ReminderType } from '@/config';
/**
 * CalendarInput is the one input here that takes attendees; UpdateCalendarInput has no field for
 * them, so with these documents they are set when a calendar is created.
 */
export type CalendarAttendeeInput = {
  email: string;
  access: AccessInput;
};

/**
 * The caller supplies `uid` and does not wait for the answer to learn it. `reminders` has to be
 * present even when there are none, as an empty array, while the optional fields may be left out
 * or be null.
 */
export type CalendarInput = {
  uid: string;
  title: string;
  description: string;
  color?: string | null | undefined;
  freebusyEnabled?: boolean | null | undefined;
  shareReminders?: boolean | null | undefined;
  attendees?: Array<CalendarAttendeeInput> | null | undefined;
  reminders: Array<ReminderInput>;
  sortWeight: number;
  calendarType?: CalendarType | null | undefined;
};

export type ReminderInput = {
  type: ReminderType;
  interval: number;
};

export type SharingTokenInput = {
  token: string;
  access: AccessInput;
};

/**
 * No `uid` among the fields: the calendar to change is named by a variable of its own in
 * UpdateCalendarVariables. A field left undefined is dropped when the variables become JSON, but
 * null is sent, so the two are different requests.
 */
export type UpdateCalendarInput = {
  title?: string | null | undefined;
  description?: string | null | undefined;
  color?: string | null | undefined;
  freebusyEnabled?: boolean | null | undefined;
  shareReminders?: boolean | null | undefined;
  receiveSharedReminders?: boolean | null | undefined;
  reminders?: Array<ReminderInput> | null | undefined;
  sortWeight?: number | null | undefined;
  /**
   * A token cannot be sent alone: once this object is given, its access level is required too.
   */
  sharingToken?: SharingTokenInput | null | undefined;
};

export type CalendarVariables = Exact<{
  uid: string;
}>;


/**
 * `publicAccessToken` is optional because buildCalendar asks for it only when its part is on.
 * Undefined means that it was not asked for, null that it was asked for and there is none.
 */
export type CalendarAnswer = { calendar: { uid: string, title: string, description: string, type: CalendarType, access: Access, isMLCostil: boolean, isDefault: boolean, color: string, freebusyEnabled: boolean, shareReminders: boolean, receiveSharedReminders: boolean, isUnsubscribable: boolean, sharingToken: { token: string | null } | null, owner: { email: string, name: string | null }, attendees: Array<{ access: Access, status: AttendeeStatus, user: { name: string | null, email: string } }>, reminders: Array<{ type: ReminderType, interval: number }> | null, sync: { URL: string | null } | null } & { publicAccessToken?: string | null } };

export type CalendarPublicAccessToken = { publicAccessToken: string | null };

/**
 * With `never` as the type of every key, passing any variable is a type error; an empty object is
 * accepted.
 */
export type CalendarsListQueryVariables = Exact<{ [key: string]: never; }>;


/**
 * Lacks what only the detailed answer has, such as `description`, `attendees`, `reminders` and
 * `sync`. `sharingToken` is narrower as well: `token` without `access`.
 */
export type CalendarsListQueryAnswer = { calendars: Array<{ uid: string, title: string, status: AttendeeStatus, type: CalendarType, access: Access, isMLCostil: boolean, isDefault: boolean, color: string, sortWeight: number, isUnsubscribable: boolean, sharingToken: { token: string | null } | null, owner: { email: string, name: string | null } } & { publicAccessToken?: string | null }> };

export type CalendarsQueryVariables = Exact<{ [key: string]: never; }>;


export type CalendarsQueryAnswer = { calendars: Array<{ uid: string, title: string, status: AttendeeStatus, type: CalendarType, access: Access, isMLCostil: boolean, isDefault: boolean, color: string, sortWeight: number, shareReminders: boolean, receiveSharedReminders: boolean, description: string, freebusyEnabled: boolean, isUnsubscribable: boolean, sharingToken: { token: string | null, access: AccessInput | null } | null, owner: { email: string, name: string | null }, attendees: Array<{ access: Access, status: AttendeeStatus, user: { name: string | null, email: string } }>, reminders: Array<{ type: ReminderType, interval: number }> | null, sync: { URL: string | null } | null } & { publicAccessToken?: string | null }> };

export type CreateCalendarVariables = Exact<{
  input: CalendarInput;
}>;


/**
 * Much less than the calendar queries select: no `access`, `owner` or `sortWeight`, for example.
 * Code that adds the new calendar to a list has to get those elsewhere.
 */
export type CreateCalendarAnswer = { createCalendar: { uid: string, title: string, type: CalendarType, color: string, attendees: Array<{ user: { email: string } }> } };

export type UpdateCalendarVariables = Exact<{
  uid: string;
  calendar: UpdateCalendarInput;
}>;


/**
 * Unlike `createCalendar`, this may be null, so check it before reading any member.
 */
export type UpdateCalendarAnswer = { updateCalendar: { uid: string, title: string, description: string, color: string, freebusyEnabled: boolean, shareReminders: boolean, receiveSharedReminders: boolean, sharingToken: { token: string | null, access: AccessInput | null } | null, attendees: Array<{ user: { email: string } }> } | null };

export type DeleteCalendarVariables = Exact<{
  uid: string;
}>;


/**
 * The answer is a bare flag with no `uid`, so Apollo cannot tell from it which cached calendar is
 * gone. The caller has to remove it or fetch the list again.
 */
export type DeleteCalendarAnswer = { deleteCalendar: boolean | null };

/**
 * The part switches two places at once: the spread inside the selection and the fragment
 * definition at the end. They must go together, since GraphQL validation rejects both a spread of
 * an unknown fragment and a fragment that nothing uses.
 */
export function buildCalendar(parts: { CalendarPublicAccessToken: boolean }): TypedDocumentNode<CalendarAnswer, CalendarVariables> {
  // `$uid` stays as it is, because a template literal replaces only `${...}`. The parts are
  // therefore plain text by the time `gql` parses, and `gql` returns the same document object for
  // the same text.
  return /* @__PURE__ */ gql(`query Calendar($uid: UID!) {
  calendar(uid: $uid) {
    uid
    title
    description
    type
    access
    isMLCostil
    isDefault
    color
    freebusyEnabled
    shareReminders
    receiveSharedReminders
    sharingToken {
      token
    }
    owner {
      email
      name
    }
    isUnsubscribable
    attendees(inviteTypes: [DIRECT]) {
      user {
        name
        email
      }
      access
      status
    }
    reminders {
      type
      interval
    }
    sync {
      URL
    }${parts.CalendarPublicAccessToken ? "\n    ...CalendarPublicAccessToken" : ''}
  }
}${parts.CalendarPublicAccessToken ? "\n\nfragment CalendarPublicAccessToken on Calendar {\n  publicAccessToken\n}" : ''}`);
}

/**
 * Has the same root field and argument as buildCalendarsQuery, so by default Apollo keeps both
 * results under one entry of the root query. Changing `onlyAccepted` in one of them would separate
 * the two.
 */
export function buildCalendarsListQuery(parts: { CalendarPublicAccessToken: boolean }): TypedDocumentNode<CalendarsListQueryAnswer, CalendarsListQueryVariables> {
  return /* @__PURE__ */ gql(`query CalendarsListQuery {
  calendars(onlyAccepted: false) {
    uid
    title
    status
    type
    access
    isMLCostil
    isDefault
    color
    sortWeight
    sharingToken {
      token
    }
    owner {
      email
      name
    }
    isUnsubscribable${parts.CalendarPublicAccessToken ? "\n    ...CalendarPublicAccessToken" : ''}
  }
}${parts.CalendarPublicAccessToken ? "\n\nfragment CalendarPublicAccessToken on Calendar {\n  publicAccessToken\n}" : ''}`);
}

/**
 * `attendees(inviteTypes: [DIRECT])` carries an argument, and by default Apollo makes arguments
 * part of the name a field is stored under. The plain `attendees` of the two mutations below is
 * thus a different entry from this one.
 */
export function buildCalendarsQuery(parts: { CalendarPublicAccessToken: boolean }): TypedDocumentNode<CalendarsQueryAnswer, CalendarsQueryVariables> {
  return /* @__PURE__ */ gql(`query CalendarsQuery {
  calendars(onlyAccepted: false) {
    uid
    title
    status
    type
    access
    isMLCostil
    isDefault
    color
    sortWeight
    shareReminders
    receiveSharedReminders
    sharingToken {
      token
      access
    }
    owner {
      email
      name
    }
    attendees(inviteTypes: [DIRECT]) {
      user {
        name
        email
      }
      access
      status
    }
    reminders {
      type
      interval
    }
    description
    freebusyEnabled
    sync {
      URL
    }
    isUnsubscribable${parts.CalendarPublicAccessToken ? "\n    ...CalendarPublicAccessToken" : ''}
  }
}${parts.CalendarPublicAccessToken ? "\n\nfragment CalendarPublicAccessToken on Calendar {\n  publicAccessToken\n}" : ''}`);
}

/**
 * A constant, not a builder, since its text depends on no part. The variable is `$input`, but the
 * argument of the field is `calendar`.
 */
export const CreateCalendar: TypedDocumentNode<CreateCalendarAnswer, CreateCalendarVariables> = /* @__PURE__ */ gql(`mutation CreateCalendar($input: CalendarInput!) {
  createCalendar(calendar: $input) {
    uid
    title
    type
    color
    attendees {
      user {
        email
      }
    }
  }
}`);

/**
 * Selects `uid` next to the changed fields, which a cache keyed by it needs to find the calendar.
 * `reminders` and `sortWeight` can be sent in the input but are not selected, so their new values
 * do not come back.
 */
export const UpdateCalendar: TypedDocumentNode<UpdateCalendarAnswer, UpdateCalendarVariables> = /* @__PURE__ */ gql(`mutation UpdateCalendar($uid: UID!, $calendar: UpdateCalendarInput!) {
  updateCalendar(uid: $uid, calendar: $calendar) {
    uid
    title
    description
    color
    freebusyEnabled
    shareReminders
    receiveSharedReminders
    sharingToken {
      token
      access
    }
    attendees {
      user {
        email
      }
    }
  }
}`);

/**
 * `$uid` is declared as `String!` here and as `UID!` in the other documents. A variable's type has
 * to fit the argument in the schema, and TypeScript does not help, because both are `string`
 * there.
 */
export const DeleteCalendar: TypedDocumentNode<DeleteCalendarAnswer, DeleteCalendarVariables> = /* @__PURE__ */ gql(`mutation DeleteCalendar($uid: String!) {
  deleteCalendar(uid: $uid)
}`);
