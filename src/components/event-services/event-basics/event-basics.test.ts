/*
 * Pins the hours offered for a new event, the zone an interval is cast to, and when a sole guest
 * counts as declined.
 */
import { expect, it } from 'vitest';
import { isOnlyAttendeeDeclined } from './event-filters';
import { castIntervalToZone, getDefaultEventInterval } from './event-interval';

const march = (day: number, hour = 0, minute = 0) => new Date(2026, 2, day, hour, minute);

// The start is the next full hour, so 10:00 gives 11:00 and 23:59 runs over into March 6. A full
// day comes out as midnights of Greenwich, which is how a date without a time is parsed.
it.each([
  [{ date: march(5, 10) }, march(5, 11), march(5, 11, 30)],
  [{ date: march(5, 23, 59) }, march(6), march(6, 0, 30)],
  [{ date: march(5, 10), fullDay: true }, new Date('2026-03-05'), new Date('2026-03-06')],
])('a new event from %o', (options, startDate, endDate) => {
  expect(getDefaultEventInterval(options)).toEqual({ startDate, endDate });
});

// `shouldCast` outranks `tz`, and with neither, `zoneFn` is not called.
it.each([
  [{ shouldCast: true, tz: 'Asia/Omsk' }, ['Etc/GMT', 'Etc/GMT']],
  [{ tz: 'Europe/Volgograd' }, ['Europe/Moscow', 'Europe/Moscow']],
  [{}, []],
])('casts with %o', (options, expected) => {
  const zones: string[] = [];
  const zoneFn = (date: Date, zone: string) => {
    zones.push(zone);
    return date;
  };
  castIntervalToZone({ from: march(5), to: march(6), zoneFn, ...options });
  expect(zones).toEqual(expected);
});

it('knows when the only guest has declined', () => {
  const declined = { status: 'declined' };
  expect(isOnlyAttendeeDeclined([{ isOrganizer: true }, declined])).toBe(true);
  expect(isOnlyAttendeeDeclined([declined, { status: 'accepted' }])).toBe(false);
  expect(isOnlyAttendeeDeclined([{ ...declined, isOrganizer: true }])).toBe(false);
});
