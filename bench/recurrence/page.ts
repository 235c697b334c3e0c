import { connectCalendar, makeCalendar } from '@/offline/backend/testing/open-calendar';
import { MONTH, makeEarlierEvents, makeMonthEvents } from './month-events';

/** As many events as were asked for lie before the month. */
async function fill(login: string, storedEvents: number): Promise<void> {
  const { db, eventService } = connectCalendar({ login, timeZone: 'Europe/Moscow' });
  await db.use('calendar').put([makeCalendar('home', { isDefault: true, isDefaultKey: 1 })]);
  await eventService.writeEventsDumb({ events: makeMonthEvents() });
  for (const events of makeEarlierEvents(storedEvents)) await eventService.writeEventsDumb({ events });
}

const calendars = new Map<string, ReturnType<typeof connectCalendar>>();

/** Milliseconds until the month's events are there; the first time this includes opening the database. */
async function readMonth(login: string): Promise<{ duration: number; events: number }> {
  const start = performance.now();
  const calendar = calendars.get(login) ?? connectCalendar({ login, timeZone: 'Europe/Moscow' });
  calendars.set(login, calendar);
  const events = await calendar.eventService.findEvents({ interval: MONTH, buildVirtual: true });
  return { duration: performance.now() - start, events: events.length };
}

declare global {
  interface Window {
    fill: typeof fill;
    readMonth: typeof readMonth;
  }
}

Object.assign(window, { fill, readMonth });
