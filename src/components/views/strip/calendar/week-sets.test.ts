import { expect, it } from 'vitest';
import { getNeighbourSet, withYear } from './week-sets';

it('keeps a leap day in February of another year', () => {
  expect(withYear(new Date(2028, 1, 29), 2029)).toEqual(new Date(2029, 1, 28));
});

it('judges the next week by the month that is still shown', () => {
  const { weeks, month } = getNeighbourSet(new Date(2027, 2, 28), 1, true);
  expect(weeks.flat().map((day) => day.getDate())).toEqual([29, 30, 31, 1, 2, 3, 4]);
  expect(month.getMonth()).toBe(2);
});
