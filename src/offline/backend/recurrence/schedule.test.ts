/*
 * Compares the expansion of recurrence rules with that of ical.js and pins down by hand what
 * random rules leave out. One generator with a fixed seed draws rule, start and window;
 * `buildSchedule` and `listWithIcal` then work out the starts independently, and the two lists
 * have to agree. The table of cases covers time zones, full-day series, exceptions and ends, and
 * the last test limits the processor time spent on rules without any occurrence. The order of the
 * draws matters: one more draw anywhere changes the rules that follow it.
 */
import ICAL from 'ical.js';
import { expect, it } from 'vitest';
import { MS_IN_DAY } from '@/foundation/dates';
import type { Recurrence } from '../api/schema.generated';
import { buildSchedule } from './schedule';

const WEEKDAYS = ['MO', 'TU', 'WE', 'TH', 'FR', 'SA', 'SU'];

/** The same numbers on every run, so that a rule that fails once fails until it is mended. */
function createRandom(seed: number) {
  let state = seed;
  const next = () => {
    // `Math.imul` keeps the low 32 bits of the product and `>>> 0` makes the sum an unsigned
    // 32-bit number, so the division gives at least 0 and less than 1. Seed 7 leads to 11,651,675
    // + 1,013,904,223 = 1,025,555,898, which is about 0.239.
    state = (Math.imul(state, 1_664_525) + 1_013_904_223) >>> 0;
    return state / 2 ** 32;
  };
  // Whole numbers from 1 to `highest`, both included: 0.239 with 12 gives 1 + floor(2.87) = 3.
  const upTo = (highest: number) => 1 + Math.floor(next() * highest);
  // Draws once for each item, taken or not, and may well return an empty list.
  const some = <T>(items: readonly T[], share: number) => items.filter(() => next() < share);
  // An item that is listed twice is twice as likely. The fallback is for the type checker, since
  // the index stays within the list.
  const pick = <T>(items: readonly [T, ...T[]]): T => items[upTo(items.length) - 1] ?? items[0];
  return { chance: (share: number) => next() < share, pick, some, upTo };
}

type Random = ReturnType<typeof createRandom>;

/** Rules that people make, and some that only other programs do. */
function inventDays(random: Random, freq: string): Partial<Recurrence> {
  // The lists are drawn before the switch, also those that the frequency does not use. An offset
  // of 0 stands for every such weekday of the period, one of -1 for the last.
  const days = random.some(WEEKDAYS, 0.3);
  const weekdays = days.map((day) => ({ day, offset: 0 }));
  const ordinals = days.map((day) => ({ day, offset: random.pick([1, 2, 3, 4, 5, -1, -2]) }));
  const monthdays = random.some([1, 5, 13, 28, 29, 30, 31, -1], 0.4);
  const months = [random.upTo(12)];
  switch (freq) {
    case 'DAILY':
      // ical.js counts the start as the first time even where the rule leaves its day out.
      return random.pick<Partial<Recurrence>>([{}, { weekdays, count: null }]);
    case 'WEEKLY':
      return random.pick<Partial<Recurrence>>([{}, { weekdays }]);
    case 'MONTHLY':
      return random.pick<Partial<Recurrence>>([{}, { monthdays }, { weekdays }, { weekdays: ordinals }]);
    default:
      // ical.js takes 31 September for 1 October.
      return random.pick<Partial<Recurrence>>([
        {},
        { months },
        { months, monthdays: monthdays.filter((day) => day > 0 && day < 29) },
        { months, weekdays: ordinals },
      ]);
  }
}

function inventRecurrence(random: Random, start: number): Recurrence {
  const freq = random.pick(['DAILY', 'WEEKLY', 'MONTHLY', 'YEARLY']);
  // The days are spread last so that the `count: null` of a daily rule with weekdays replaces the
  // count drawn above. Count and end are drawn separately, so a rule may have both or neither.
  return {
    freq,
    interval: random.pick([1, 1, 1, 2, 3, 5]),
    count: random.chance(0.3) ? random.upTo(60) : null,
    until: random.chance(0.3) ? new Date(start + random.upTo(2000) * MS_IN_DAY).toISOString() : null,
    ...inventDays(random, freq),
  };
}

/**
 * Walks from the very start of the series, because `count` includes the occurrences before the
 * window; the caller drops those afterwards. Count and end are applied here and not given to
 * ical.js.
 */
function listWithIcal(recurrence: Recurrence, start: string, windowEnd: number): number[] {
  // An empty list has length 0, and spreading 0 adds no member, so the rule then has no such part.
  // A weekday with offset 2 becomes `2FR`, one with offset 0 just `FR`.
  const parts = {
    freq: recurrence.freq,
    interval: recurrence.interval ?? 1,
    ...(recurrence.weekdays?.length && {
      byday: recurrence.weekdays.map(({ day, offset }) => `${offset || ''}${day}`),
    }),
    ...(recurrence.monthdays?.length && { bymonthday: recurrence.monthdays }),
    ...(recurrence.months?.length && { bymonth: recurrence.months }),
  };
  // The first 19 characters end with the seconds. Without the `Z`, ical.js reads a time that
  // belongs to no zone.
  const iterator = ICAL.Recur.fromData(parts).iterator(ICAL.Time.fromDateTimeString(start.slice(0, 19)));
  const until = recurrence.until ? Date.parse(recurrence.until) : Number.POSITIVE_INFINITY;
  const found: number[] = [];
  for (let time = iterator.next(); time; time = iterator.next()) {
    // Reading the zoneless time as UTC fits, because the schedule under test is built for UTC as
    // well.
    const wallClock = Date.parse(`${time.toString()}Z`);
    // This is what ends a rule without count or end. An occurrence exactly at the limit still
    // belongs to the list.
    if (wallClock > Math.min(until, windowEnd)) break;
    found.push(wallClock);
    // A count of null equals no length, so such a rule runs on to the limit above.
    if (found.length === recurrence.count) break;
  }
  return found;
}

it('finds what another library finds, for thousands of rules and wherever the window lies', () => {
  const random = createRandom(7);
  let compared = 0;
  for (let round = 0; round < 3000; round += 1) {
    // `Date.UTC` carries surplus days over into later months: day 32 is 1 February 2015 and day
    // 1500 falls in February 2019. So 29 February 2016 is among the possible starts.
    const start = Date.UTC(2015, 0, random.upTo(1500), random.upTo(23), 30);
    const from = new Date(start).toISOString();
    const recurrence = inventRecurrence(random, start);
    // One window in ten may begin up to 400 days on, which makes the schedule skip many periods.
    // Start and window share their time of day, so occurrences can fall exactly on either end, and
    // both ends count.
    const windowStart = start + random.upTo(random.chance(0.9) ? 60 : 400) * MS_IN_DAY;
    const windowEnd = windowStart + random.upTo(60) * MS_IN_DAY;

    const series = { from, to: from, fullDay: false, recurrence };
    const found = buildSchedule(series, 'UTC').between(windowStart, windowEnd);
    const expected = listWithIcal(recurrence, from, windowEnd).filter((time) => time >= windowStart);
    if (String(found) !== String(expected)) {
      const toDays = (times: number[]) => times.map((time) => new Date(time).toISOString().slice(0, 10));
      expect(toDays(found), JSON.stringify({ from, recurrence })).toEqual(toDays(expected));
    }
    compared += found.length;
  }
  // Two empty lists agree as well. More than 10,000 starts in 3000 rounds, over three a round,
  // show that the comparison had something to compare.
  expect(compared).toBeGreaterThan(10_000);
});

/**
 * A Monday, and 06:00 in UTC, which is the hour in the expected texts of the cases that name no
 * start of their own.
 */
const MOSCOW_NINE = '2015-01-05T09:00:00+03:00';

interface Case {
  from?: string;
  fullDay?: boolean;
  timezone?: string;
  window: [from: string, to: string];
  expected: string[];
}

// The expected texts are in UTC. New York's clocks go forward on 10 March 2024, so nine o'clock is
// 14:00 before and 13:00 from then on, and 02:30, which that night lacks, becomes 03:30 or 07:30
// UTC. An end of 23:59:59 on 4 June there is already 5 June in UTC, yet the full-day series must
// stop on the 4th.
it.each<[string, Recurrence, Case]>([
  [
    'keeps the time of day over a clock change',
    { freq: 'WEEKLY' },
    {
      from: '2024-01-07T09:00:00-05:00',
      timezone: 'America/New_York',
      window: ['2024-03-01T00:00:00-05:00', '2024-03-20T00:00:00-04:00'],
      expected: ['2024-03-03T14:00:00.000Z', '2024-03-10T13:00:00.000Z', '2024-03-17T13:00:00.000Z'],
    },
  ],
  [
    'a time that the clocks leave out comes an hour later',
    { freq: 'DAILY' },
    {
      from: '2024-03-01T02:30:00-05:00',
      timezone: 'America/New_York',
      window: ['2024-03-10T00:00:00-05:00', '2024-03-11T23:00:00-04:00'],
      expected: ['2024-03-10T07:30:00.000Z', '2024-03-11T06:30:00.000Z'],
    },
  ],
  [
    'a full-day series keeps its weekday west of Greenwich',
    { freq: 'WEEKLY' },
    {
      from: '2024-06-03T00:00:00Z',
      fullDay: true,
      timezone: 'America/New_York',
      window: ['2024-06-05T00:00:00-04:00', '2024-06-18T00:00:00-04:00'],
      expected: ['2024-06-10T00:00:00.000Z', '2024-06-17T00:00:00.000Z'],
    },
  ],
  [
    'a full-day series ends on the day that was chosen, not the one it already is in Greenwich',
    { freq: 'DAILY', until: '2024-06-04T23:59:59-04:00' },
    {
      from: '2024-06-03T00:00:00Z',
      fullDay: true,
      timezone: 'America/New_York',
      window: ['2024-06-01T00:00:00Z', '2024-06-30T00:00:00Z'],
      expected: ['2024-06-03T00:00:00.000Z', '2024-06-04T00:00:00.000Z'],
    },
  ],
  [
    'a full-day series ends on the day whose midnight was chosen, although it is not yet that day in Greenwich',
    { freq: 'DAILY', until: '2024-06-04T00:00:00+03:00' },
    {
      from: '2024-06-03T00:00:00Z',
      fullDay: true,
      window: ['2024-06-01T00:00:00Z', '2024-06-30T00:00:00Z'],
      expected: ['2024-06-03T00:00:00.000Z', '2024-06-04T00:00:00.000Z'],
    },
  ],
  [
    'an exception takes out the occurrence that starts exactly then',
    { freq: 'DAILY', exdates: ['2015-01-06T06:00:00Z', '2015-01-07T06:00:01Z'] },
    {
      window: ['2015-01-05T00:00:00+03:00', '2015-01-08T00:00:00+03:00'],
      expected: ['2015-01-05T06:00:00.000Z', '2015-01-07T06:00:00.000Z'],
    },
  ],
  [
    'count and end date: whichever comes first',
    { freq: 'DAILY', count: 5, until: '2015-01-07T12:00:00+03:00' },
    {
      window: ['2015-01-05T00:00:00+03:00', '2015-02-08T00:00:00+03:00'],
      expected: ['2015-01-05T06:00:00.000Z', '2015-01-06T06:00:00.000Z', '2015-01-07T06:00:00.000Z'],
    },
  ],
  [
    'each Monday and the second Friday',
    { freq: 'MONTHLY', weekdays: [{ day: 'MO' }, { day: 'FR', offset: 2 }] },
    {
      window: ['2015-02-01T00:00:00+03:00', '2015-02-17T00:00:00+03:00'],
      expected: [
        '2015-02-02T06:00:00.000Z',
        '2015-02-09T06:00:00.000Z',
        '2015-02-13T06:00:00.000Z',
        '2015-02-16T06:00:00.000Z',
      ],
    },
  ],
])(
  '%s',
  (_name, recurrence, {
    from = MOSCOW_NINE,
    fullDay = false,
    timezone = 'Europe/Moscow',
    window,
    expected,
  }) => {
    // Start and end coincide because a schedule tells only where occurrences start. The window's
    // texts carry their offsets, so the zone of the machine plays no part.
    const series = { from, to: from, fullDay, recurrence };
    const found = buildSchedule(series, timezone).between(Date.parse(window[0]), Date.parse(window[1]));
    expect(found.map((time) => new Date(time).toISOString())).toEqual(expected);
  },
);

// With an interval of two years from 2015 only odd years come up, and none of them is a leap year.
// Twelve months from February lead to February again, which has no 31st.
it.each<[string, Recurrence]>([
  ['30 February', { freq: 'DAILY', months: [2], monthdays: [30] }],
  ['29 February of odd years', { freq: 'YEARLY', interval: 2, months: [2], monthdays: [29] }],
  ['31 of every twelfth month from February', { freq: 'MONTHLY', interval: 12, monthdays: [31] }],
  ['a negative interval', { freq: 'DAILY', interval: -1, months: [2], monthdays: [30] }],
])('gives up soon on a rule that never comes true: %s', (_name, recurrence) => {
  const from = '2015-02-01T09:00:00Z';
  const schedule = buildSchedule({ from, to: from, fullDay: false, recurrence }, 'UTC');
  // `cpuUsage` counts microseconds and, given this earlier reading, returns the difference;
  // divided by 1000 it is milliseconds. The window lies almost eleven years after the start, so
  // skipping ahead is measured too.
  const before = process.cpuUsage();
  expect(schedule.between(Date.parse('2026-01-01'), Date.parse('2027-01-01'))).toEqual([]);
  // The processor's time: by the clock, waiting for a turn on a busy machine would count too.
  expect(process.cpuUsage(before).user / 1000).toBeLessThan(100);
});
