/*
 * Pins the first and last minute of the intervals that views fetch and show, with undefined for
 * views that have none.
 */
import { format } from 'date-fns';
import { expect, it } from 'vitest';
import type { Interval } from '@/foundation/dates';
import { getFetchInterval, getVisibleInterval } from './view-intervals';

const write = (interval?: Interval) =>
  interval && [interval.from, interval.to].map((date) => format(date, 'yyyy-MM-dd HH:mm')).join(' … ');

// February 2025 runs from a Saturday to a Friday, so whole weeks stretch it from Monday 27 January
// to Sunday 2 March.
it.each([
  ['week', new Date(2025, 2, 15, 12), '2025-03-01 00:00 … 2025-03-29 23:59'],
  ['month', new Date(2025, 1, 28), '2025-01-27 00:00 … 2025-03-02 23:59'],
  ['year', new Date(2025, 5, 1), '2024-12-30 00:00 … 2026-01-04 23:59'],
  ['mlEvents', new Date(2025, 5, 1), undefined],
])('fetches for "%s"', (view, date, expected) => {
  expect(write(getFetchInterval(view, date))).toBe(expected);
});

// Sunday closes its week here: the agenda reaches back to Monday the 10th.
it.each([
  ['agenda', '2025-03-10 00:00 … 2025-03-16 23:59'],
  ['day', '2025-03-16 00:00 … 2025-03-16 23:59'],
  ['mlEvents', '2025-03-16 00:00 … 2025-06-14 23:59'],
])('shows in "%s" on a Sunday', (view, expected) => {
  expect(write(getVisibleInterval(view, new Date(2025, 2, 16, 12)))).toBe(expected);
});
