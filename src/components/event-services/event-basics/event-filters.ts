import type { CalendarEvent } from '@/client/models';
import { Access, CalendarType } from '@/config';
import { isObject } from '@/foundation/guards';

interface InCalendar {
  calendar: { type?: CalendarType | null };
}

interface ListedAttendee {
  isOrganizer?: boolean | null;
  status?: string | null;
}

/** As opposed to the light records that serve the dots of the date strip. */
export function isFullEventObject(value: unknown): value is CalendarEvent {
  return isObject(value) && ['organizer', 'location', 'attendeesConnection'].every((key) => key in value);
}

export function withoutOrganizer<Attendee extends ListedAttendee>(
  attendees: readonly Attendee[],
): Attendee[] {
  return attendees.filter(({ isOrganizer }) => !isOrganizer);
}

export function isOnlyAttendeeDeclined(attendees: readonly ListedAttendee[]): boolean {
  const guests = withoutOrganizer(attendees);
  return guests.length === 1 && guests[0]?.status === 'declined';
}

/** Whoever else has the event is a guest, and cannot split its series. */
export function isOwnEvent({ isOrganizer, access }: Pick<CalendarEvent, 'isOrganizer' | 'access'>): boolean {
  return isOrganizer || access === Access.FULL;
}

export function isTaskCalendarEvent(event: InCalendar): boolean {
  return event.calendar.type === CalendarType.TASKS;
}

export function withoutTaskEvents<Event extends InCalendar>(events: readonly Event[]): Event[] {
  return events.filter((event) => !isTaskCalendarEvent(event));
}
