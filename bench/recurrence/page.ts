import type { ServerEvent } from '@/offline/backend';
import { connectCalendar, makeCalendar } from '@/offline/backend/testing/open-calendar';

const HOUR_MS = 3_600_000;
const DAY_MS = 24 * HOUR_MS;
const BATCH = 5000;

const MONTH = { from: '2026-12-01T00:00:00+03:00', to: '2027-01-01T00:00:00+03:00' };
const MONTH_START = Date.parse(MONTH.from);
const EVENTS_IN_MONTH = 170;
const SERIES = 1000;

/** Most meetings are weekly; some people note every birthday. */
const RULES = [
  { freq: 'WEEKLY' },
  { freq: 'WEEKLY', weekdays: [{ day: 'MO' }, { day: 'TH' }] },
  { freq: 'WEEKLY', interval: 2 },
  { freq: 'MONTHLY', weekdays: [{ day: 'TU', offset: 2 }] },
  { freq: 'YEARLY' },
];

function makeEvent(uid: string, start: number, members: Partial<ServerEvent> = {}): ServerEvent {
  const person = (email: string) => ({
    cursor: email,
    node: { user: { email, name: 'Анна Петрова' }, role: 'REQUIRED', status: 'ACCEPTED' } as const,
  });
  return {
    uid,
    title: `Встреча ${uid}`,
    description: 'Обсудить план, разделить задачи и выбрать день для следующей встречи.',
    from: new Date(start).toISOString(),
    to: new Date(start + HOUR_MS).toISOString(),
    calendar: { uid: 'home', type: 'PERSONAL' },
    attendeesConnection: { edges: ['a', 'b', 'c'].map((name) => person(`${name}@korvalo.example`)) },
    ...members,
  };
}

/** As many events as were asked for lie around the month; those in it, and the series, are always the same. */
async function fill(login: string, storedEvents: number): Promise<void> {
  const { db, eventService } = connectCalendar({ login, timeZone: 'Europe/Moscow' });
  await db.use('calendar').put([makeCalendar('home', { isDefault: true, isDefaultKey: 1 })]);
  const series = Array.from({ length: SERIES }, (_, index) =>
    makeEvent(`series-${index}`, MONTH_START - (index + 31) * 3 * DAY_MS, {
      recurrence: RULES[index % RULES.length],
    }),
  );
  const inMonth = Array.from({ length: EVENTS_IN_MONTH }, (_, index) =>
    makeEvent(`month-${index}`, MONTH_START + index * 4 * HOUR_MS),
  );
  await eventService.writeEventsDumb({ events: [...series, ...inMonth] });
  for (let written = 0; written < storedEvents; written += BATCH) {
    const events = Array.from({ length: BATCH }, (_, index) => {
      const distance = 2 * DAY_MS + ((written + index) / storedEvents) * 3650 * DAY_MS;
      return makeEvent(`stored-${written + index}`, MONTH_START - distance);
    });
    await eventService.writeEventsDumb({ events });
  }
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
