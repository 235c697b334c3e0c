import type {
  CalendarAttendeeInput,
  CalendarInput,
  ReactCalendarInput,
  UpdateCalendarInput,
} from '../api/calendar-types';
import { AttendeeStatus } from '../api/enums';
import type { CalendarService } from '../calendars/calendar-service';

interface Named {
  uid: string;
}

export class CalendarResolver {
  constructor(private readonly service: CalendarService) {}

  getResolver() {
    const { service } = this;
    return {
      calendars: ({ onlyAccepted }: { onlyAccepted?: boolean | null }) =>
        service.findCalendars(onlyAccepted ? { allowedStatuses: [AttendeeStatus.ACCEPTED] } : {}),
      calendar: ({ uid }: Named) => service.findCalendar({ uid }),
      createCalendar: ({ calendar }: { calendar: CalendarInput }) =>
        service.createCalendar({ input: calendar }),
      updateCalendar: ({ uid, calendar }: Named & { calendar: UpdateCalendarInput }) =>
        service.updateCalendar({ uid, input: calendar }),
      deleteCalendar: async ({ uid }: Named) => {
        await service.deleteCalendar({ uid });
        return true;
      },
      appendCalendarAttendee: async ({ uid, attendee }: Named & { attendee: CalendarAttendeeInput }) =>
        (await service.appendCalendarAttendee({ uid, input: attendee }))?.attendees,
      changeCalendarAttendee: async ({ uid, attendee }: Named & { attendee: CalendarAttendeeInput }) =>
        (await service.updateCalendarAttendee({ uid, input: attendee }))?.attendees,
      deleteCalendarAttendee: async ({ uid, attendee }: Named & { attendee: string }) =>
        (await service.deleteCalendarAttendee({ uid, input: attendee }))?.attendees,
      reactCalendar: ({ input }: { input: ReactCalendarInput }) => service.reactCalendar({ input }),
    };
  }
}
