/*
 * Checks the day ranges that views fetch and show, each written as one text so that both ends are
 * compared at once. The cases sit on edges: weeks that reach into another month or year, and a
 * Sunday, which ends its week.
 */
import { expect, it } from 'vitest';
import { type DayInterval, makeDay } from '@/foundation/dates';
import { getFetchInterval, getVisibleInterval } from './view-intervals';

const write = (interval?: DayInterval) => interval && `${interval.from} … ${interval.to}`;

it.each([
  ['week', makeDay(2025, 3, 15), '2025-03-01 … 2025-03-29'],
  ['month', makeDay(2025, 2, 28), '2025-01-27 … 2025-03-02'],
  ['year', makeDay(2025, 6, 1), '2024-12-30 … 2026-01-04'],
  ['mlEvents', makeDay(2025, 6, 1), undefined],
])('fetches for "%s"', (view, day, expected) => {
  expect(write(getFetchInterval(view, day))).toBe(expected);
});

it.each([
  ['agenda', '2025-03-10 … 2025-03-16'],
  ['day', '2025-03-16 … 2025-03-16'],
  ['mlEvents', '2025-03-16 … 2025-06-14'],
])('shows in "%s" on a Sunday', (view, expected) => {
  expect(write(getVisibleInterval(view, makeDay(2025, 3, 16)))).toBe(expected);
});
