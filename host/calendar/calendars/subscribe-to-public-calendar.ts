/*
 * Looks a calendar up in the account first and in the public list second, then stores a read-only
 * record of it and its yearly events. An unknown uid fails before anything is written.
 */
import {
  Access,
  AttendeeStatus,
  CalendarNotFoundError,
  type CalendarRecord,
  CalendarType,
} from '@/offline/backend';
import type { Account } from '../world/account';
import { publicCalendars } from './public-calendars';
import { storeEvents } from './store-events';
import { toYearlyEvents } from './yearly-events';

/** Gives somebody a public calendar with its events; whoever has it already keeps it as it is. */
export async function subscribeToPublicCalendar(account: Account, uid: string): Promise<CalendarRecord> {
  const { calendarDb, calendarService } = account.backend;
  const existing = await calendarService.findCalendar({ uid });
  if (existing) return existing;
  const offered = publicCalendars.find((calendar) => calendar.uid === uid);
  if (!offered) throw new CalendarNotFoundError({ calendar: uid });
  const { title, description, color, image, path } = offered;
  const calendar: CalendarRecord = {
    uid,
    title,
    description,
    color,
    image,
    catalogPath: path.join('|'),
    type: CalendarType.HOLIDAYS,
    access: Access.READ,
    status: AttendeeStatus.ACCEPTED,
    owner: { email: 'calendars@korvalo.example', name: 'Korvalo' },
    attendees: [],
    reminders: [],
    sortWeight: 1,
    isDefault: false,
    isDefaultKey: 0,
    isMLCostil: false,
    isUnsubscribable: false,
    freebusyEnabled: false,
    shareReminders: false,
    receiveSharedReminders: false,
    hiddenStatus: {},
    etag: '',
    __createdInOffline: 0,
  };
  // The calendar has to be stored before its events, since storeEvents looks it up by uid to build
  // their records.
  await calendarDb.use('calendar').put([calendar]);
  // Yearly events come with no days left out and none moved, so both lists start empty.
  const events = toYearlyEvents(offered).map((input) => ({ input, exdates: [], exceptions: [] }));
  await storeEvents(account, uid, events);
  return calendar;
}
