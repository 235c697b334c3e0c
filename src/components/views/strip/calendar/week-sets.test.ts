import { expect, it } from 'vitest';
import { getNeighbourSet } from './week-sets';

it('judges the next week by the month that is still shown', () => {
  const { weeks, month } = getNeighbourSet(new Date(2027, 2, 28), 1, true);
  expect(weeks.flat().map((day) => day.getDate())).toEqual([29, 30, 31, 1, 2, 3, 4]);
  expect(month.getMonth()).toBe(2);
});
