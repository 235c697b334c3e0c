/*
 * Describes what clients send to create an event, change it, manage its attendees or answer an
 * invitation. Creation carries attendees, reminders and recurrence in one object, while the update
 * type leaves these out and recurrence has an input of its own. Locations, attachments and
 * weekdays reuse the read types.
 */
import type { Reminder } from './calendar-types';
import type { AttendeeRole, AttendeeStatus, DescType, EventSource, RecurrenceRange } from './enums';
import type { Attach, EventLocation, RecurrenceWeekday } from './event-types';

/* The API's event inputs as the schema declares them; clients may send null for whatever is optional. */

export interface AttendeeInput {
  email: string;
  role: AttendeeRole;
}

export interface RecurrenceInput {
  freq: string;
  interval?: number | null;
  weekdays?: RecurrenceWeekday[] | null;
  monthdays?: number[] | null;
  months?: number[] | null;
  count?: number | null;
  until?: string | null;
}

/**
 * Only uid, title, from and to are required; the description may be left out here, though the
 * generated schema's type of the same name demands it.
 */
export interface EventInput {
  uid: string;
  title: string;
  from: string;
  to: string;
  fullDay?: boolean | null;
  description?: string | null;
  descType?: DescType | null;
  location?: EventLocation | null;
  calendar?: string | null;
  attendees?: AttendeeInput[] | null;
  reminders?: Reminder[] | null;
  attendeesCanInvite?: boolean | null;
  timeReserved?: boolean | null;
  recurrence?: RecurrenceInput | null;
  call?: string | null;
  chat?: string | null;
  attaches?: Attach[] | null;
  payload?: string | null;
  source?: EventSource | null;
  exdates?: string[] | null;
  color?: string | null;
  note?: { uid?: string | null } | null;
  specProject?: string | null;
  customProps?: object | null;
  confrooms?: string[] | null;
}

/**
 * Names no event, so the target must be given separately.
 */
export interface UpdateEventInput {
  title?: string | null;
  from?: string | null;
  to?: string | null;
  fullDay?: boolean | null;
  description?: string | null;
  descType?: DescType | null;
  /**
   * Wrapped once more than on creation: { location: { location: { description: 'Room 5' } } }.
   */
  location?: { location?: EventLocation | null } | null;
  timeReserved?: boolean | null;
  /**
   * An object with a url here, but plain text in EventInput.
   */
  call?: { url?: string | null } | null;
  chat?: string | null;
  attaches?: Attach[] | null;
  comment?: string | null;
  payload?: string | null;
  attendeesCanInvite?: boolean | null;
  note?: { uid?: string | null } | null;
  confrooms?: string[] | null;
}

export interface UpdateEventRecurrenceInput {
  recurrence?: RecurrenceInput | null;
}

export interface AppendAttendeeInput {
  attendee: AttendeeInput;
}

/**
 * Takes the address as plain text, where appending and re-inviting take an object.
 */
export interface DeleteAttendeeInput {
  /** The e-mail. */
  attendee: string;
}

export interface ReInviteAttendeeInput {
  attendee: { email: string };
}

/**
 * Carries the answer itself in status, unlike the generated type of the same name; its match there
 * is ReactEventWithStatusInput.
 */
export interface ReactEventInput {
  uid: string;
  calendar: string;
  recurrenceID?: string | null;
  status: AttendeeStatus;
  comment?: string | null;
  recurrenceRange?: RecurrenceRange | null;
  setDefaultReminders?: boolean | null;
}
