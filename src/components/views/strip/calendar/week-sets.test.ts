/*
 * Checks that paging forward from Sunday 28 March 2027 in week mode yields the single week of 29
 * March to 4 April.
 */
import { expect, it } from 'vitest';
import { makeDay, readDay } from '@/foundation/dates';
import { getNeighbourSet } from './week-sets';

it('judges the next week by the month that is still shown', () => {
  const { weeks, month } = getNeighbourSet(makeDay(2027, 3, 28), 1, true);
  expect(weeks.flat().map((day) => readDay(day).date)).toEqual([29, 30, 31, 1, 2, 3, 4]);
  expect(readDay(month).month).toBe(3);
});
