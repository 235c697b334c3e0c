/*
 * Runs the date helpers as if on devices in several zones, by setting `process.env.TZ`, and
 * compares what the local clock shows with the expected UTC moments. The zone is state of the
 * whole process: a test that depends on it sets it first, and the original returns only after the
 * last test.
 */
import { afterAll, describe, expect, it } from 'vitest';
import {
  addMonthsApprox,
  endOfDayLocal,
  ensureDate,
  fullDayToLocalDate,
  getTimezoneOffset,
  isIntervalInside,
  isValidTimezone,
  nextDateWithDayOfMonth,
  shiftFromTimezone,
  shiftToTimezone,
  startOfDayLocal,
  timeOfDayDiffers,
  toFullDayIsoDateTime,
  toIsoDate,
  toIsoDateTime,
  toIsoUtcSeconds,
  withTimeOfDay,
} from '.';

const ownTimezone = process.env.TZ;

afterAll(() => {
  // Assigning `undefined` to an environment variable would store the text "undefined", so a zone
  // that was not set has to be deleted.
  if (ownTimezone === undefined) delete process.env.TZ;
  else process.env.TZ = ownTimezone;
});

/** "2024-03-10 03:30" as the device's clock shows it. */
function readClock(date: Date): string {
  const pad = (part: number) => String(part).padStart(2, '0');
  return `${toIsoDate(date)} ${pad(date.getHours())}:${pad(date.getMinutes())}`;
}

describe.each(['Europe/Moscow', 'America/New_York', 'Asia/Kolkata', 'Pacific/Auckland'])(
  'device in %s',
  (device) => {
    // Sets the zone when the test runs. The describe bodies for all devices run beforehand, while
    // tests are collected, so a zone set there would be the last device's for every test.
    function onDevice(test: () => void) {
      return () => {
        process.env.TZ = device;
        test();
      };
    }

    it(
      'a full-day event keeps its calendar date, in winter and summer, late and early',
      onDevice(() => {
        // 10 March and 3 November 2024 are the days on which New York changes its clocks.
        for (const [month, day] of [
          [0, 15],
          [2, 10],
          [6, 15],
          [10, 3],
          [11, 31],
        ] as const) {
          const date = String(day).padStart(2, '0');
          const expected = `2024-${String(month + 1).padStart(2, '0')}-${date}`;
          // Hours near both ends of the day catch a mix-up of local and UTC dates: 00:30 on 15
          // January in Auckland is still the 14th in UTC.
          for (const hour of [0, 2, 12, 23]) {
            const chosen = new Date(2024, month, day, hour, 30);
            expect(startOfDayLocal(chosen).toISOString()).toBe(`${expected}T00:00:00.000Z`);
            expect(endOfDayLocal(chosen).toISOString()).toBe(`${expected}T23:59:59.999Z`);
            // The text carries the device's offset and differs from zone to zone, so it is parsed
            // back and compared as a moment.
            expect(new Date(toFullDayIsoDateTime(chosen)).toISOString()).toBe(`${expected}T00:00:00.000Z`);
          }
          expect(readClock(fullDayToLocalDate(`${expected}T00:00:00Z`))).toBe(`${expected} 00:00`);
        }
      }),
    );

    // The two March rows for New York are a minute apart, yet the clock goes from 01:59 to 03:00.
    // Others cover offsets with half hours and a zone where the next year has begun.
    it.each([
      ['2024-01-15T09:00:00Z', 'Asia/Yekaterinburg', '2024-01-15 14:00'],
      ['2024-07-15T23:15:00Z', 'Asia/Kolkata', '2024-07-16 04:45'],
      ['2024-07-15T02:00:00Z', 'America/St_Johns', '2024-07-14 23:30'],
      ['2024-03-10T06:59:00Z', 'America/New_York', '2024-03-10 01:59'],
      ['2024-03-10T07:00:00Z', 'America/New_York', '2024-03-10 03:00'],
      ['2024-11-03T12:00:00Z', 'America/New_York', '2024-11-03 07:00'],
      ['2024-12-31T12:00:00Z', 'Pacific/Kiritimati', '2025-01-01 02:00'],
    ])('%s in %s shows %s, and back', (instant, timezone, expected) => {
      process.env.TZ = device;
      const shifted = shiftToTimezone(new Date(instant), timezone);
      expect(readClock(shifted)).toBe(expected);
      expect(shiftFromTimezone(shifted, timezone).toISOString()).toBe(new Date(instant).toISOString());
    });

    it(
      'the own zone shifts nothing, even in the hour that a clock change repeats',
      onDevice(() => {
        // Takes each hour of the leap year 2024 at half past. In New York 05:30Z and 06:30Z on 3
        // November both read 01:30, so a way through the clock reading alone would merge them.
        for (let hour = 0; hour < 366 * 24; hour += 1) {
          const date = new Date(Date.UTC(2024, 0, 1, hour, 30));
          expect(shiftToTimezone(date, device).getTime()).toBe(date.getTime());
          expect(shiftFromTimezone(date, device).getTime()).toBe(date.getTime());
        }
      }),
    );

    it(
      'a time of day is set on the clock, also when the clocks change that day',
      onDevice(() => {
        const source = new Date(2024, 5, 1, 15, 45, 10);
        // New York changes its clocks on the first and last of these days, Auckland on the two
        // between.
        for (const [month, day] of [
          [2, 10],
          [3, 7],
          [8, 29],
          [10, 3],
        ] as const) {
          // On 10 March in New York, 15 hours and 45 minutes after midnight would read 16:45;
          // setting the clock gives 15:45.
          const moved = withTimeOfDay(new Date(2024, month, day, 8), source);
          expect([moved.getDate(), moved.getHours(), moved.getMinutes()]).toEqual([day, 15, 45]);
          expect(timeOfDayDiffers(moved, source)).toBe(false);
        }
        expect(timeOfDayDiffers(source, new Date(2024, 5, 1, 15, 45, 11))).toBe(true);
      }),
    );
  },
);

// Offsets are in minutes, positive to the east. A second moves New York from -300 to -240, and an
// unknown zone gives NaN, not an error.
it('zone offsets follow the clock changes of the zone', () => {
  expect(getTimezoneOffset('America/New_York', new Date('2024-03-10T06:59:59Z'))).toBe(-300);
  expect(getTimezoneOffset('America/New_York', new Date('2024-03-10T07:00:00Z'))).toBe(-240);
  expect(getTimezoneOffset('Australia/Lord_Howe', new Date('2024-07-01T00:00:00Z'))).toBe(630);
  expect(getTimezoneOffset('Mars/Olympus', new Date())).toBeNaN();
  expect(isValidTimezone('Mars/Olympus')).toBe(false);
});

describe('texts', () => {
  // The first two rows fit the quick pattern and go to the platform's parser. The 31st and the
  // text without separators do not, so `parseISO` reads them.
  it.each([
    ['2024-03-05T12:00:00+05:30', '2024-03-05T06:30:00.000Z'],
    ['2024-03-05T12:00:00.1234567Z', '2024-03-05T12:00:00.123Z'],
    ['2024-01-31T12:00:00Z', '2024-01-31T12:00:00.000Z'],
    ['20240305T120000Z', '2024-03-05T12:00:00.000Z'],
  ])('%s is read as %s', (text, expected) => {
    expect(ensureDate(text).toISOString()).toBe(expected);
  });

  it('a text without a zone is local, a day that no month has is invalid', () => {
    process.env.TZ = 'America/New_York';
    // `new Date` would take this text as UTC midnight, which is 19:00 on 4 March in New York.
    expect(readClock(ensureDate('2024-03-05'))).toBe('2024-03-05 00:00');
    expect(ensureDate('2024-02-30T00:00:00Z').getTime()).toBeNaN();
    expect(ensureDate('soon').getTime()).toBeNaN();
  });

  it('are written with the local offset or in UTC', () => {
    process.env.TZ = 'Asia/Kolkata';
    expect(toIsoDateTime('2024-03-05T06:30:00Z')).toBe('2024-03-05T12:00:00+05:30');
    // The milliseconds are cut off, not rounded.
    expect(toIsoUtcSeconds('2024-03-05T06:30:00.250Z')).toBe('2024-03-05T06:30:00Z');
  });
});

it('steps through months', () => {
  const clock = (day: number) => new Date(2023, 0, day, 18);
  // The 10th is before the 25th, so the month stays. From the 25th itself the result is a month
  // later, and from 28 December it passes into January.
  expect(nextDateWithDayOfMonth(clock(10), 25)).toEqual(clock(25));
  expect(nextDateWithDayOfMonth(clock(25), 25)).toEqual(new Date(2023, 1, 25, 18));
  expect(nextDateWithDayOfMonth(new Date(2023, 11, 28), 25)).toEqual(new Date(2024, 0, 25));
  // Thirty days after 31 January 2023 is 2 March, as February has 28 days.
  expect(toIsoDate(addMonthsApprox(clock(31), 1))).toBe('2023-03-02');
});

// The first argument is the outer interval: 1 to 2 does not hold 1 to 3, while the reverse would
// be true.
it('the ends of an interval count as inside', () => {
  const [a, b, c] = [new Date(1), new Date(2), new Date(3)];
  expect(isIntervalInside({ from: a, to: c }, { from: a, to: c })).toBe(true);
  expect(isIntervalInside({ from: a, to: b }, { from: a, to: c })).toBe(false);
});
