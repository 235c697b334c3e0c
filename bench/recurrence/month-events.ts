/*
 * Makes calendar events whose uids, times and rules follow from an index, so that each run stores
 * the same data. One builder fills in what the events share, and its callers choose the start and,
 * for series, the rule. All starts are counted from the Moscow midnight that opens December 2026.
 */
import type { ServerEvent } from '@/offline/backend';

const HOUR_MS = 3_600_000;
const DAY_MS = 24 * HOUR_MS;
const BATCH = 5000;

export const MONTH = { from: '2026-12-01T00:00:00+03:00', to: '2027-01-01T00:00:00+03:00' };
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

/** What is always the same: the events of the month, and series that began long before it. */
export function makeMonthEvents(): ServerEvent[] {
  // Series 0 begins 31 × 3 = 93 days before the month and series 999 begins 3,090 days before it.
  const series = Array.from({ length: SERIES }, (_, index) =>
    makeEvent(`series-${index}`, MONTH_START - (index + 31) * 3 * DAY_MS, {
      recurrence: RULES[index % RULES.length],
    }),
  );
  // One event every four hours: the last starts 169 × 4 = 676 hours in, on the 29th, so all of
  // them stay inside the month.
  const inMonth = Array.from({ length: EVENTS_IN_MONTH }, (_, index) =>
    makeEvent(`month-${index}`, MONTH_START + index * 4 * HOUR_MS),
  );
  return [...series, ...inMonth];
}

/** Events of the ten years before, in portions that a database takes at once. */
export function* makeEarlierEvents(count: number): Generator<ServerEvent[]> {
  // A count of 12,000 gives portions of 5,000, 5,000 and 2,000; zero gives none.
  for (let made = 0; made < count; made += BATCH) {
    yield Array.from({ length: Math.min(BATCH, count - made) }, (_, index) => {
      // The two days keep even the nearest event, an hour long, clear of the month. Of 10,000
      // events, number 5,000 lies 2 + 1,825 days before it.
      const distance = 2 * DAY_MS + ((made + index) / count) * 3650 * DAY_MS;
      return makeEvent(`stored-${made + index}`, MONTH_START - distance);
    });
  }
}
