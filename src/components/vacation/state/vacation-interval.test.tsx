/*
 * Checks that a usable end from a link is kept, and that an early, impossible or next-year end
 * gives way to seven days or to 31 December.
 */
import { expect, it } from 'vitest';
import { getIntervalFromParams } from './vacation-interval';

it.each([
  ['both dates', '2026-07-06', '2026-07-19', '2026-07-19'],
  ['one day', '2026-07-06', '2026-07-06', '2026-07-06'],
  ['an end before the start', '2026-07-06', '2026-07-01', '2026-07-12'],
  ['an end that is no date', '2026-07-06', '2026-02-31', '2026-07-12'],
  ['an end in the next year', '2026-12-28', '2027-01-10', '2026-12-31'],
])('reads a link with %s', (_name, from, to, lastDay) => {
  expect(getIntervalFromParams({ from, to })).toEqual({ from, to: lastDay });
});
