/*
 * Checks how `findMovedTime` carries a time of the series as it was known over to the moved
 * series: by the distance between their first starts, over midnight, or by the day alone.
 */
import { expect, it } from 'vitest';
import { findMovedTime } from './find-moved-time';
import type { Series } from './schedule';

const toSeries = (day: string, freq: string): Series => ({
  from: `${day}T10:00:00Z`,
  to: `${day}T11:00:00Z`,
  fullDay: false,
  recurrence: { freq, exdates: [] },
});

/** The one of 22 March, before Mondays from the 1st on. */
it.each([
  ['on the Friday of its week, not on the nearer one', '2027-03-05', 'WEEKLY', '2027-03-26T10:00:00.000Z'],
  ['nowhere once there is one a month', '2027-03-09', 'MONTHLY', undefined],
])('finds a time %s', (_name, first, freq, expected) => {
  // Four days on from Monday the 22nd is Friday the 26th, though the 19th is nearer. Monthly, the
  // 9th of April leads back to the 29th, another Monday.
  const known = toSeries('2027-03-01', 'WEEKLY');
  expect(findMovedTime(toSeries(first, freq), '2027-03-22T10:00:00Z', 'Europe/Moscow', known)).toBe(expected);
});

it('takes no night for the one before that begins on its day, since all begin after midnight', () => {
  const [known, series] = ['2027-03-01T19:00:00Z', '2027-03-01T22:00:00Z'].map((from) => ({
    ...toSeries('2027-03-01', 'DAILY'),
    from,
    to: '2027-03-02T03:00:00Z',
  }));
  // In Moscow 22:00 becomes 1:00 on the 23rd; the start at 1:00 on the 22nd belongs to the night
  // before.
  expect(findMovedTime(series!, '2027-03-22T19:00:00Z', 'Europe/Moscow', known)).toBe(
    '2027-03-22T22:00:00.000Z',
  );
});

it('finds a time on its day when the series was moved twice, and only its first hours are known', () => {
  const [known, series] = ['04:30', '10:15'].map((hour) => ({
    ...toSeries('2027-03-01', 'DAILY'),
    from: `2027-03-01T${hour}:00Z`,
    to: `2027-03-01T${hour}:30Z`,
  }));
  // Adding the 5:45 between the first starts would reach midnight in Moscow, but `known` has no
  // start at 15:15, so the day decides.
  expect(findMovedTime(series!, '2027-03-22T15:15:00Z', 'Europe/Moscow', known)).toBe(
    '2027-03-22T10:15:00.000Z',
  );
});
