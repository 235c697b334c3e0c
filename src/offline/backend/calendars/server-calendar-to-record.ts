import { CalendarInviteType } from '../api/enums';
import type { Calendar, CalendarAttendee } from '../api/schema.generated';
import type { CalendarRecord } from '../database/calendar-db';

type UnfetchedMembers = 'catalogPath' | 'hiddenStatus' | 'etag' | 'publicAccessToken';

/** A calendar as the client's documents fetch it. */
export interface ServerCalendar extends Omit<Calendar, UnfetchedMembers | 'attendees'> {
  attendees: Omit<CalendarAttendee, 'inviteType'>[];
}

export function toDefaultKey({ isDefault }: Pick<Calendar, 'isDefault'>): CalendarRecord['isDefaultKey'] {
  return isDefault ? 1 : 0;
}

export function serverCalendarToRecord(calendar: ServerCalendar): CalendarRecord {
  return {
    ...calendar,
    attendees: calendar.attendees.map((attendee) => ({ ...attendee, inviteType: CalendarInviteType.DIRECT })),
    catalogPath: '',
    hiddenStatus: {},
    // Tags that the sync compares are kept apart, since they change with the events.
    etag: '',
    publicAccessToken: '',
    isDefaultKey: toDefaultKey(calendar),
    __createdInOffline: 0,
  };
}
