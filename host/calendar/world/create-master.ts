import {
  type CalendarRecord,
  createEventRecords,
  type EventInput,
  type EventRecord,
} from '@/offline/backend';

interface MasterInit {
  input: EventInput;
  /** Times of a series that were taken out. */
  exdates: string[];
  calendar: CalendarRecord;
  user: CalendarRecord['owner'];
  moment: Parameters<typeof createEventRecords>[0]['moment'];
}

/** An event, without its exceptions, as if it had long been in the calendar. */
export function createMaster({ input, exdates, calendar, user, moment }: MasterInit): EventRecord {
  const [created] = createEventRecords({ input, target: calendar, defaultCalendar: calendar, user, moment });
  return {
    ...created,
    calendar: { uid: calendar.uid, type: calendar.type },
    recurrence: created.recurrence && { ...created.recurrence, exdates },
    access: calendar.access,
  };
}
