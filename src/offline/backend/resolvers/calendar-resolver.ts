/*
 * Answers the calendar fields of the schema by passing their arguments to the calendar service
 * under the names it expects. The attendee fields wait for the changed calendar and answer with
 * its attendees alone.
 */
import { AttendeeStatus } from '../api/enums';
import type { CalendarService } from '../calendars/calendar-service';
import type { ResolverMap } from './resolver-map';

export class CalendarResolver {
  constructor(private readonly service: CalendarService) {}

  getResolver(): ResolverMap {
    const { service } = this;
    return {
      // Without `onlyAccepted` the filter has no statuses at all.
      calendars: ({ onlyAccepted }) =>
        service.findCalendars(onlyAccepted ? { allowedStatuses: [AttendeeStatus.ACCEPTED] } : {}),
      calendar: ({ uid }) => service.findCalendar({ uid }),
      createCalendar: ({ calendar }) => service.createCalendar({ input: calendar }),
      updateCalendar: ({ uid, calendar }) => service.updateCalendar({ uid, input: calendar }),
      // The field answers true only after the deletion has finished; a failed one rejects instead.
      deleteCalendar: async ({ uid }) => {
        await service.deleteCalendar({ uid });
        return true;
      },
      // If the service returns no calendar, the answer is undefined and not an error.
      appendCalendarAttendee: async ({ uid, attendee }) =>
        (await service.appendCalendarAttendee({ uid, input: attendee }))?.attendees,
      changeCalendarAttendee: async ({ uid, attendee }) =>
        (await service.updateCalendarAttendee({ uid, input: attendee }))?.attendees,
      deleteCalendarAttendee: async ({ uid, attendee }) =>
        (await service.deleteCalendarAttendee({ uid, input: attendee }))?.attendees,
      reactCalendar: ({ input }) => service.reactCalendar({ input }),
    };
  }
}
