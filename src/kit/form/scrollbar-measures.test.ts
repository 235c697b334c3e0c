/*
 * Checks the scrollbar's arithmetic in both directions, from scroll position to tracker and back.
 */
import { expect, it } from 'vitest';
import { getScrollPosition, getTrackerTop, measureScrollbar } from './scrollbar-measures';

it('the tracker is as long as the share that shows, but never too short to take hold of', () => {
  const quarter = measureScrollbar(250, 1000);
  expect([quarter.ratio, quarter.trackerHeight, getTrackerTop(quarter, 375)]).toEqual([0.25, 62.5, 93.75]);
  // The share alone would give 200 * 0.04 = 8 px, so the minimum of 40 takes over.
  expect(measureScrollbar(200, 5000).trackerHeight).toBe(40);
});

it('a drag beyond either end stops there', () => {
  const measures = measureScrollbar(250, 1000);
  expect([-50, 93.75, 1000].map((top) => getScrollPosition(measures, top))).toEqual([0, 375, 750]);
});
