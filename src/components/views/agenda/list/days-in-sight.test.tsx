/*
 * Checks how many days the first frame draws, with a window of fixed height and March 2 as the
 * selected day.
 */
import { range } from 'es-toolkit';
import { expect, it, vi } from 'vitest';
import type { AgendaDayEntry, TimedRow } from '@/client/agenda-rows';
import { makeDay, readDay } from '@/foundation/dates';
import { getDaysInSight } from './days-in-sight';

function createDay(date: number, coming: number, past = 0): AgendaDayEntry {
  // Empty objects will do as rows, since the function under test reads just the lengths.
  const rows = (count: number) => range(count).map(() => ({}) as TimedRow);
  return {
    date: makeDay(2027, 3, date),
    isEmpty: false,
    pastEvents: rows(past),
    currentAndFutureEvents: rows(coming),
    fullDayEvents: [],
    isPastEventsVisible: false,
  };
}

it.each([
  ['a full screen from the chosen day on', [createDay(1, 30), createDay(2, 12), createDay(3, 1)], 2],
  ['as many short days as it takes', [createDay(1, 1), createDay(2, 1), createDay(3, 9), createDay(4, 1)], 3],
  ['what is over as the one line that it is folded to', [createDay(2, 1, 30), createDay(3, 1)], 3],
])('the first frame has %s', (_name, days, last) => {
  // 528 px is 12 lines of 44. In the first case March 2 takes 13 lines and ends the list. In the
  // second, 2 and 10 lines reach exactly 528 on March 3. In the third, 3 and 2 lines never fill
  // it, so all days stay.
  vi.stubGlobal('innerHeight', 528);
  const shown = getDaysInSight(days, makeDay(2027, 3, 2));
  expect(shown.map(({ date }) => readDay(date).date)).toEqual(
    days.map(({ date }) => readDay(date).date).filter((date) => date <= last),
  );
  vi.unstubAllGlobals();
});
