import type { DetailedCalendar } from '@/client/models';

/** Others have deleted the new event's calendar, or closed it. This one can take the event. */
export class CalendarGoneError extends Error {
  constructor(readonly calendar: DetailedCalendar) {
    super('The calendar is gone');
  }
}
