/*
 * Checks which offset the grid opens at, given the present, the first event and the visible
 * height.
 */
import { expect, it } from 'vitest';
import { getScrollTarget } from './scroll-to-current-time-or-event';

it.each([
  ['the present, which comes before the first event', true, 1400, 1000],
  ['the first event, a little before the present', true, 804, 804],
  ['the present in the middle, when the first event is long past', true, 600, 700],
  ['the present in the middle of a day without events', false, undefined, 700],
  ['the first event of another day', false, 1400, 1400],
])('opens at %s', (_name, isCurrent, eventOffset, target) => {
  // The middle is the marker less half the height: 1000 - 600 / 2 = 700.
  expect(getScrollTarget({ isCurrent, eventOffset, markerOffset: 1000, visibleHeight: 600 })).toBe(target);
});
