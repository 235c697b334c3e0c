/*
 * Checks the planner's time line for one day and several days, each with hours and as whole days.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { describeTime } from './describe-time';

// Months count from 0, so this is 17 March 2027, in the same year as the rows.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2027, 2, 17) }));
afterEach(() => void vi.useRealTimers());

it.each([
  ['2027-03-30T10:00', '2027-03-30T18:00', false, '30 марта, 10:00–18:00'],
  ['2027-03-30T10:00', '2027-03-31T18:00', false, 'вт, 30 мар., 10:00 – ср, 31 мар., 18:00'],
  ['2027-03-30T00:00Z', '2027-03-31T00:00Z', true, '30 марта'],
  ['2027-03-30T00:00Z', '2027-04-02T00:00Z', true, '30 марта — 1 апреля'],
])('from %s to %s', (from, to, fullDay, expected) => {
  expect(describeTime({ from: new Date(from), to: new Date(to), fullDay })).toBe(expected);
});
