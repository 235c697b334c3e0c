/*
 * Builds functions that turn a calendar record into a copy with a changed attendee list, matching
 * people by exact e-mail, for the calendar service to apply to a stored calendar.
 */
import type { AttendeeStatus } from '../api/enums';
import type { CalendarAttendee, CalendarAttendeeInput } from '../api/schema.generated';
import type { CalendarRecord } from '../database/calendar-db';
import { upsertArrayItem } from '../merge/upsert-array-item';
import { toCalendarAttendee } from './new-calendar';

type Patch = (calendar: CalendarRecord) => CalendarRecord;

/**
 * An e-mail that matches nobody leaves the entries as they are; nobody is added.
 */
function mapAttendee(email: string, change: (attendee: CalendarAttendee) => CalendarAttendee): Patch {
  return (calendar) => ({
    ...calendar,
    attendees: calendar.attendees.map((attendee) =>
      attendee.user.email === email ? change(attendee) : attendee,
    ),
  });
}

/** Somebody invited twice is asked again, not listed twice. */
export function appendCalendarAttendeePatch(input: CalendarAttendeeInput): Patch {
  return (calendar) => ({
    ...calendar,
    attendees: upsertArrayItem({
      array: calendar.attendees,
      newItem: toCalendarAttendee(input),
      isEqual: ({ user }) => user.email === input.email,
    }),
  });
}

export function updateCalendarAttendeePatch(input: CalendarAttendeeInput): Patch {
  // Keeps the stored user and takes the rest from the input, so an earlier status is not carried
  // over.
  return mapAttendee(input.email, (attendee) => ({ ...toCalendarAttendee(input), user: attendee.user }));
}

export function deleteCalendarAttendeePatch(email: string): Patch {
  return (calendar) => ({
    ...calendar,
    attendees: calendar.attendees.filter(({ user }) => user.email !== email),
  });
}

/** The user's answer, in the list that everybody sees and for themselves. */
export function calendarReactionPatch(email: string, status: AttendeeStatus): Patch {
  const answer = mapAttendee(email, (attendee) => ({ ...attendee, status }));
  // The calendar's own status is set even when the user is not among its attendees.
  return (calendar) => ({ ...answer(calendar), status });
}
