import { omit } from 'es-toolkit';
import { Access, AttendeeStatus, CalendarType } from '@/config';
import { omitTypename } from '@/foundation/plain-data';
import type { CalendarAttendee, SingleCalendar } from './calendar';

/** A calendar as its form holds it. */
export type CalendarFields = Omit<SingleCalendar, 'uid' | 'type' | 'access'>;

export function toCalendarInput(calendar: SingleCalendar, user: CalendarAttendee['user']): CalendarFields {
  // Whoever came by a link is not told who else has the calendar.
  const attendees =
    calendar.type === CalendarType.SHARED_BY_TOKEN
      ? [toAttendee(calendar.owner, Access.FULL), toAttendee(user, calendar.access)]
      : calendar.attendees;
  return omitTypename({ ...omit(calendar, ['uid', 'type', 'access']), attendees });
}

function toAttendee({ name, email }: CalendarAttendee['user'], access: Access): CalendarAttendee {
  return { user: { name, email }, access, status: AttendeeStatus.ACCEPTED };
}
