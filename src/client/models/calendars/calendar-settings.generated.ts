// Made from src/client/models/calendars/calendar-settings.graphql by the build: change that file, not this one.

import { gql, type TypedDocumentNode } from '@apollo/client/core';

/** Internal type. DO NOT USE DIRECTLY. */
type Exact<T extends { [key: string]: unknown }> = { [K in keyof T]: T[K] };
/** Internal type. DO NOT USE DIRECTLY. */
export type Incremental<T> = T | { [P in keyof T]?: P extends ' $fragmentName' | '__typename' ? T[P] : never };
import type { AccessInput, CalendarType, ReminderType } from '@/config';
export type CalendarAttendeeInput = {
  email: string;
  access: AccessInput;
};

/**
 * `reminders` and `sortWeight` cannot be left out, so a calendar without reminders sends an empty
 * list. The type goes out as `calendarType` but comes back as `type` in the answer of
 * `CreateSyncedCalendar`.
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

/**
 * The key is `URL` in capitals, while the variable of `CheckImportCalendarUrl` is `url`; swapping
 * them fails the type check.
 */
export type CalendarSyncInput = {
  URL: string;
};

export type ReminderInput = {
  type: ReminderType;
  interval: number;
};

/**
 * `extendedList` may be left out because the query declares it as a nullable Boolean.
 */
export type publicCalendarsVariables = Exact<{
  extendedList?: boolean | null | undefined;
}>;


export type publicCalendarsAnswer = { publicCalendars: Array<{ uid: string, title: string, color: string, image: string | null, catalogPath: string }> };

/**
 * `input` is the name of the variable; the mutation hands it to the argument `calendar`.
 */
export type CreateSyncedCalendarVariables = Exact<{
  sync: CalendarSyncInput;
  input: CalendarInput;
}>;


export type CreateSyncedCalendarAnswer = { createSyncedCalendar: { uid: string, title: string, type: CalendarType, color: string } };

export type CheckImportCalendarUrlVariables = Exact<{
  url: string;
}>;


export type CheckImportCalendarUrlAnswer = { checkValidityForExternalCalendarURL: boolean };

/**
 * `gql` parses the text when the module loads; the pure mark lets a bundler drop the document
 * where nothing uses it. The annotation binds answer and variables to it, so a typed client call
 * infers both.
 */
export const publicCalendars: TypedDocumentNode<publicCalendarsAnswer, publicCalendarsVariables> = /* @__PURE__ */ gql(`query publicCalendars($extendedList: Boolean) {
  publicCalendars(extendedList: $extendedList) {
    uid
    title
    color
    image
    catalogPath
  }
}`);

export const CreateSyncedCalendar: TypedDocumentNode<CreateSyncedCalendarAnswer, CreateSyncedCalendarVariables> = /* @__PURE__ */ gql(`mutation CreateSyncedCalendar($sync: CalendarSyncInput!, $input: CalendarInput!) {
  createSyncedCalendar(sync: $sync, calendar: $input) {
    uid
    title
    type
    color
  }
}`);

export const CheckImportCalendarUrl: TypedDocumentNode<CheckImportCalendarUrlAnswer, CheckImportCalendarUrlVariables> = /* @__PURE__ */ gql(`query CheckImportCalendarUrl($url: String!) {
  checkValidityForExternalCalendarURL(url: $url)
}`);
