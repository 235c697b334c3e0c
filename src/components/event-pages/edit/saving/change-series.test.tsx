/*
 * Checks which days a repeating event has after sendUpdate has changed it, by comparing a printed
 * list of its occurrences. The cases of January 2025 make a series on a served calendar, change it
 * once and print it by Moscow clocks. Those of March 2027 keep one device and one backend through
 * several changes and print by UTC, with the device and the account in different time zones. In
 * both, an occurrence is opened first, and its state is sent as seen beside the changed one.
 */
import { format } from 'date-fns';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { FetchEvent } from '@/client/graphql/documents';
import { startServedCalendar } from '@/client/graphql/testing/served-calendar';
import { toDisplayDates } from '@/client/models';
import { type EventFormState, eventToFormState } from '@/components/form-model';
import { type FormRecurrence, withRecurrenceDefaults } from '@/components/recurrence';
import type { RecurrenceRange, WeekDayName } from '@/config';
import { setUserTimezone } from '@/config/user-time';
import { createUuid } from '@/foundation/ids';
import { openBackend } from '@/offline/backend/testing/open-backend';
import { sendUpdate } from './send-update';
import { openDevice } from './testing/open-device';

// Moscow is at UTC+3 in these months, which is the 3 that the helper for dates subtracts. In
// another zone the printed hours would differ.
beforeEach(() => vi.stubEnv('TZ', 'Europe/Moscow'));
afterEach(() => {
  vi.unstubAllEnvs();
  // The account's zone is no environment variable, so it needs a reset of its own, or it would
  // reach the next test.
  setUserTimezone(null);
});

const onDays = (...days: WeekDayName[]): Partial<FormRecurrence> => ({
  freq: 'WEEKLY',
  weekdays: days.map((day) => ({ day, offset: 0 })),
});
const onWednesdays = onDays('WE');
/**
 * An hour in January 2025 by Moscow clocks: at(10) is 07:00 to 08:00 UTC. Date.UTC carries over
 * what is out of range, so at(9, 1) begins at 22:00 UTC on the 8th, and day -43 is Monday, 18
 * November 2024.
 */
const at = (day: number, hour = 10) => ({
  from: new Date(Date.UTC(2025, 0, day, hour - 3)),
  to: new Date(Date.UTC(2025, 0, day, hour - 2)),
});
/**
 * Fields that are not given get their defaults. With none given the event does not repeat, as the
 * case that leaves the 11th alone expects.
 */
const rule = (fields: Partial<FormRecurrence>) => ({ recurrence: withRecurrenceDefaults(fields) });
const until = at(12).from.toISOString();

/** Makes a series, changes its time on that day, and gives the days of January that it has then. */
async function changeSeries(
  first: number,
  recurrence: Partial<FormRecurrence>,
  day: number,
  change: Partial<EventFormState>,
  recurrenceRange: RecurrenceRange,
  hour = 10,
): Promise<string> {
  const { host, client } = await startServedCalendar();
  const { createEvent } = await host.ask(
    'mutation ($event: EventInput!) { createEvent(event: $event) { calendar { uid } } }',
    { event: { uid: 'SERIES', title: 'Series', description: '', ...at(first, hour), recurrence } },
  );
  // The occurrence is found by its start before the change, so this takes the hour of the series
  // and not that of the change.
  const { data } = await client.query({
    query: FetchEvent,
    variables: {
      eventUID: 'SERIES',
      calendarUID: createEvent.calendar.uid,
      recurrentID: at(day, hour).from.toISOString(),
      firstAttendees: 1,
    },
  });
  if (!data.event) throw new Error('No event');
  // The seen rule is the one that the series was made with. A change that names no rule therefore
  // has the very same one in both states, and counts as a change of time alone.
  const initial = {
    ...eventToFormState(toDisplayDates(data.event)),
    ...rule(recurrence),
  };
  await sendUpdate(client, {
    seen: initial,
    shown: { ...initial, ...change },
    recurrenceRange,
    saveId: 'A',
  });

  // The window is January alone: a series that began in November is printed from the 1st on.
  const { events } = await host.ask(
    '{ events(from: "2025-01-01", to: "2025-02-01", buildVirtual: true) { title from } }',
  );
  // Nothing sorts here, so the expected text also fixes the order in which the server gives the
  // events.
  const starts = events
    .filter(({ title }: { title: string }) => title === 'Series')
    .map(({ from }: { from: string }) => format(new Date(from), 'd HH:mm'));
  return starts.join(', ');
}

/** Days of January 2025, which begins on a Wednesday; the series on the 8th, at ten. */
it.each<[string, Partial<FormRecurrence>, number, Partial<EventFormState>, RecurrenceRange, string]>([
  [
    'keeps its last day at a later time and with another rule',
    { freq: 'DAILY', until },
    10,
    { ...at(10, 12), ...rule({ freq: 'DAILY', interval: 2, until }) },
    'ALL',
    '8 12:00, 10 12:00, 12 12:00',
  ],
  [
    'takes place on the date for which "every second day" was chosen',
    { freq: 'DAILY', until },
    9,
    rule({ freq: 'DAILY', interval: 2, until }),
    'ALL',
    '9 10:00, 11 10:00',
  ],
  [
    'keeps its Mondays when a Wednesday moves',
    onDays('MO', 'WE'),
    15,
    at(16),
    'FOLLOWING',
    '8 10:00, 13 10:00, 16 10:00, 20 10:00, 23 10:00, 27 10:00, 30 10:00',
  ],
  [
    'has an occurrence on its last day, whatever its time',
    { freq: 'DAILY' },
    10,
    { ...at(10, 15), ...rule({ freq: 'DAILY', until: at(12, 0).from.toISOString() }) },
    'FOLLOWING',
    '8 10:00, 9 10:00, 10 15:00, 11 15:00, 12 15:00',
  ],
  [
    'goes on from an earlier weekday without losing that week',
    { ...onWednesdays, count: 3 },
    15,
    at(13),
    'FOLLOWING',
    '8 10:00, 13 10:00, 20 10:00',
  ],
  [
    'begins on an earlier weekday with its first occurrence',
    onWednesdays,
    8,
    at(6),
    'ALL',
    '6 10:00, 13 10:00, 20 10:00, 27 10:00',
  ],
  [
    'begins where it did when a later occurrence moves',
    onWednesdays,
    15,
    at(16),
    'ALL',
    '9 10:00, 16 10:00, 23 10:00, 30 10:00',
  ],
  [
    'repeats on the day that the form shows, not on that of its start',
    { freq: 'DAILY' },
    10,
    rule({ freq: 'WEEKLY' }),
    'ALL',
    '10 10:00, 17 10:00, 24 10:00, 31 10:00',
  ],
  ['moves to another date of the year', { freq: 'YEARLY' }, 8, at(9), 'ALL', '9 10:00'],
  [
    'ends on the date that the form shows',
    { freq: 'DAILY' },
    10,
    { ...at(11), ...rule({}) },
    'ALL',
    '11 10:00',
  ],
  [
    'begins a week later with its first occurrence',
    onWednesdays,
    8,
    at(15),
    'ALL',
    '15 10:00, 22 10:00, 29 10:00',
  ],
  [
    'goes on in the other weeks',
    { ...onWednesdays, interval: 2 },
    8,
    at(15),
    'FOLLOWING',
    '15 10:00, 29 10:00',
  ],
  [
    'has the Saturday on which "at the weekend" was chosen',
    onDays('FR', 'SA'),
    18,
    rule(onDays('SA', 'SU')),
    'FOLLOWING',
    '10 10:00, 11 10:00, 17 10:00, 18 10:00, 19 10:00, 25 10:00, 26 10:00',
  ],
  [
    'of every second week has nothing before the Monday that moved into the next one',
    { ...onDays('MO', 'TH'), interval: 2 },
    20,
    at(28),
    'FOLLOWING',
    '9 10:00, 28 10:00, 30 10:00',
  ],
  [
    'of every second week has nothing before the Thursday that became a Tuesday',
    { ...onDays('MO', 'TH'), interval: 2 },
    9,
    at(14),
    'FOLLOWING',
    '14 10:00, 27 10:00, 28 10:00',
  ],
  [
    'of every second week goes on in the week into which its Monday moved back',
    { ...onDays('MO', 'TH'), interval: 2 },
    20,
    at(14),
    'FOLLOWING',
    '9 10:00, 14 10:00, 16 10:00, 28 10:00, 30 10:00',
  ],
])('a series %s', async (_name, recurrence, day, change, range, expected) => {
  // All begin on Wednesday the 8th. Three Wednesdays are the 8th, 15th and 22nd; when the 15th
  // moves to Monday the 13th with those that follow, the 8th stays and the two left are the 13th
  // and the 20th. A start that does not fit the rule is no occurrence: Fridays and Saturdays begin
  // on the 10th.
  expect(await changeSeries(8, recurrence, day, change, range)).toBe(expected);
});

const workingDays = onDays('MO', 'TU', 'WE', 'TH', 'FR');
const weekend = onDays('SA', 'SU');

/** From Monday the 6th, or Saturday the 4th. */
it.each<[string, Partial<FormRecurrence>, [number, number], [number, number], RecurrenceRange, string]>([
  [
    'begin before midnight from then on',
    { ...workingDays, count: 8 },
    [9, 1],
    [8, 21],
    'FOLLOWING',
    '6 01:00, 7 01:00, 8 01:00, 8 21:00, 9 21:00, 12 21:00, 13 21:00, 14 21:00',
  ],
  [
    'begin after midnight from then on',
    { ...workingDays, until: at(15, 21).from.toISOString() },
    [8, 21],
    [9, 1],
    'FOLLOWING',
    '6 21:00, 7 21:00, 9 01:00, 10 01:00, 11 01:00, 14 01:00, 15 01:00, 16 01:00',
  ],
  [
    'all begin after midnight',
    { ...workingDays, count: 5 },
    [8, 21],
    [9, 1],
    'ALL',
    '7 01:00, 8 01:00, 9 01:00, 10 01:00, 11 01:00',
  ],
  [
    'all begin before midnight',
    { ...workingDays, count: 5 },
    [9, 1],
    [8, 21],
    'ALL',
    '5 21:00, 6 21:00, 7 21:00, 8 21:00, 9 21:00',
  ],
  [
    'begin a day later from then on',
    { ...workingDays, count: 5 },
    [8, 21],
    [9, 21],
    'FOLLOWING',
    '6 21:00, 7 21:00, 9 21:00, 10 21:00, 13 21:00',
  ],
  [
    'begin two days earlier from then on',
    { ...workingDays, count: 5 },
    [10, 21],
    [8, 22],
    'FOLLOWING',
    '6 21:00, 7 21:00, 8 21:00, 8 22:00, 9 21:00',
  ],
  [
    'of the weekend begin before midnight from then on',
    { ...weekend, count: 6 },
    [12, 1],
    [11, 21],
    'FOLLOWING',
    '4 01:00, 5 01:00, 11 01:00, 11 21:00, 17 21:00, 18 21:00',
  ],
])(
  'nights on several days of the week %s',
  async (_name, recurrence, [day, hour], moved, range, expected) => {
    // Two weekdays mean the weekend. The first day has to be one of the rule's own, hence Saturday
    // the 4th or Monday the 6th.
    const first = recurrence.weekdays?.length === 2 ? 4 : 6;
    // The series is made at the old hour, and the new one comes with the moved time. Eight working
    // nights at 01:00 whose 9th moves to 21:00 on the 8th keep three, the 6th to the 8th; the
    // other five fall on Sundays to Thursdays: the 8th, 9th, 12th, 13th and 14th.
    expect(await changeSeries(first, recurrence, day, at(...moved), range, hour)).toBe(expected);
  },
);

it('a series of working days ends when it did, though its Tuesdays become Sundays', async () => {
  // Both rules share one end, so the edit changes the weekdays but not the end: Tuesday the 7th
  // moves to Sunday the 5th, and SU takes the place of TU.
  const recurrence = { ...onDays('MO', 'TU', 'WE', 'TH', 'FR'), until: at(13).from.toISOString() };
  const moved = { ...at(5), ...rule({ ...onDays('MO', 'WE', 'TH', 'FR', 'SU'), until: recurrence.until }) };
  expect(await changeSeries(-43, recurrence, 7, moved, 'ALL')).toBe(
    '1 10:00, 2 10:00, 3 10:00, 5 10:00, 6 10:00, 8 10:00, 9 10:00, 10 10:00, 13 10:00',
  );
});

/** In March 2027, by UTC; a date alone is a whole day. */
function toTimes(time: string) {
  const fullDay = !time.includes('T');
  // A date alone is read as midnight UTC, so "19" is the whole of the 19th, and "17T20:30" lasts
  // from 20:30 to 21:30 UTC.
  const from = new Date(`2027-03-${time}${fullDay ? '' : 'Z'}`);
  return { from, to: new Date(from.getTime() + (fullDay ? 24 : 1) * 3_600_000), fullDay };
}

/** A series that is changed several times, by a device that is an hour ahead of Moscow. */
async function startSeries(timeZone: string, weekdays: readonly WeekDayName[], first: string) {
  // The device runs at UTC+4, while the account's zone is given both to the client and to the
  // backend, which must agree on it.
  vi.stubEnv('TZ', 'Europe/Samara');
  setUserTimezone(timeZone);
  const { backend } = await openBackend({ timeZone });
  // The round trip through JSON leaves the plain data that a network would deliver, without
  // undefined fields or class instances.
  const device = openDevice(async (query, variables) =>
    JSON.parse(JSON.stringify(await backend.operations.executeOperation({ query, variables }))),
  );
  const { from, to } = toTimes(first);
  // No fullDay is passed, so the first time has to have an hour. Without weekdays the series
  // repeats weekly on the day of its start.
  await backend.eventService.createEvent({
    eventInput: {
      uid: 'SERIES',
      title: 'Series',
      description: '',
      from: from.toISOString(),
      to: to.toISOString(),
      recurrence: { freq: 'WEEKLY', weekdays: weekdays.length > 0 ? onDays(...weekdays).weekdays : null },
    },
  });
  // Three weeks from Monday the 8th. Changes name an occurrence by its place in this list, so it
  // has to be sorted by start.
  const list = async () => {
    const shown = await device.list(Date.UTC(2027, 2, 8), Date.UTC(2027, 2, 28));
    return shown.sort((a, b) => a.from - b.from);
  };
  return {
    async change(position: number, recurrenceRange: RecurrenceRange, time: string) {
      // The list is read anew for each change, since an earlier one may have shifted the
      // positions, which count from zero.
      const open = (await list())[position];
      if (!open) throw new Error('No event');
      const seen = await device.open(open);
      const shown = { ...seen, ...toTimes(time) };
      await sendUpdate(device.client, { seen, shown, recurrenceRange, saveId: createUuid() });
    },
    // Characters 8 to 15 of the ISO text are day, hour and minute in UTC, such as "17T20:45".
    print: async () =>
      (await list()).map((shown) => new Date(shown.from).toISOString().slice(8, 16)).join(', '),
  };
}

/** The second time is changed alone, and then with others. */
it.each([
  [
    'stays on its days by the clocks of the account, though on the device it is past midnight',
    'Europe/Moscow',
    [],
    '10T07:00',
    ['17T20:30', 'ALL', '17T20:45'],
    '10T20:45, 17T20:45, 24T20:45',
  ],
  [
    'moves by the day of a time that was past midnight on the device alone',
    'America/New_York',
    ['FR', 'SU'],
    '12T18:00',
    ['15T20:00', 'FOLLOWING', '18T19:00'],
    '12T18:00, 18T19:00, 19T19:00, 25T19:00, 26T19:00',
  ],
  [
    'moves by the day that it has for a time, though that one lay on another of its days',
    'Europe/Moscow',
    ['MO', 'WE'],
    '08T07:00',
    ['08T09:00', 'ALL', '09T09:00'],
    '08T09:00, 09T09:00, 15T09:00, 16T09:00, 22T09:00, 23T09:00',
  ],
  [
    'keeps its days by the clocks of the account when all evenings move past midnight on the device',
    'Europe/Moscow',
    ['TU', 'WE'],
    '09T16:00',
    ['10T16:30', 'ALL', '10T20:30'],
    '09T20:30, 10T20:30, 16T20:30, 17T20:30, 23T20:30, 24T20:30',
  ],
  [
    'becomes one of whole days on those that the device shows, also where a time alone was on the day of the account',
    'Europe/Moscow',
    [],
    '12T20:30',
    ['19T19:30', 'ALL', '19'],
    '13T00:00, 19T00:00, 27T00:00',
  ],
] as const)('a series %s', async (_name, timeZone, weekdays, first, [alone, range, last], days) => {
  const series = await startSeries(timeZone, weekdays, first);
  // The occurrence moved alone is still second in the list, so the next change opens that
  // exception. In the first case 17T20:30 is 00:30 on the 18th for the device but 23:30 on the
  // 17th in Moscow, so the series stays on Wednesdays. In the third, Wednesday the 10th first goes
  // to Monday the 8th and then to the 9th: Wednesdays become Tuesdays, and Mondays stay.
  await series.change(1, 'ONE', alone);
  await series.change(1, range, last);
  expect(await series.print()).toBe(days);
});

it('a series that begins anew on one of its days has all that follow, also one that was left out before', async () => {
  const series = await startSeries('Europe/Moscow', ['MO', 'WE', 'FR'], '12T10:00');
  // Friday the 12th becomes Tuesday the 9th. Wednesday the 10th lay before the old start, so it is
  // not expected yet.
  await series.change(0, 'ALL', '09T10:00');
  expect(await series.print()).toBe('09T10:00, 15T10:00, 16T10:00, 17T10:00, 22T10:00, 23T10:00, 24T10:00');
  // Monday is one of the days already, so moving the 9th there takes no Tuesday away, and the 10th
  // now belongs to the series.
  await series.change(0, 'FOLLOWING', '08T10:00');
  expect(await series.print()).toBe(
    '08T10:00, 09T10:00, 10T10:00, 15T10:00, 16T10:00, 17T10:00, 22T10:00, 23T10:00, 24T10:00',
  );
});
