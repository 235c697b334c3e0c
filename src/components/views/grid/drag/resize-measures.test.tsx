/*
 * Pins the wording of durations, the heights of the handles on either side of the duration limits,
 * and the half hour at each end of the day in which the tooltip is hidden.
 */
import { expect, it } from 'vitest';
import { makeEvent } from '../testing/sample-day';
import { formatDurationText, getResizeRowHeight, isResizeTooltipAtDayEdge } from './resize-measures';

// 11 and 21 end in the same digit but take different forms of the noun.
it('words a duration', () => {
  expect([1, 60, 90, 120, 660, 1260].map(formatDurationText)).toEqual([
    '1 минут',
    '1 час',
    '1 ч. 30 мин.',
    '2 часа',
    '11 часов',
    '21 час',
  ]);
});

it.each([
  [0, [2, 4, 4, 6]],
  [20, [8, 10, 8, 10]],
  [30, [6, 8, 6, 8]],
  [60, [8, 10, 8, 10]],
])('handles of %i minutes are %j high', (minutes, heights) => {
  // The order is top touching, top free, bottom touching, bottom free.
  const rows = [true, false].flatMap((isTop) =>
    [true, false].map((isTouching) => getResizeRowHeight(minutes, isTop, isTouching)),
  );
  expect(rows).toEqual(heights);
});

it.each([
  ['A 00:00 01:00', true, true],
  ['A 00:30 01:00', true, false],
  ['A 22:00 23:30', false, true],
  ['A 22:00 23:29', false, false],
])('the tooltip of %s (top: %s) would leave the grid: %s', (event, isTop, expected) => {
  expect(isResizeTooltipAtDayEdge(makeEvent(event), isTop)).toBe(expected);
});
