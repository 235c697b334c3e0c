/*
 * Plays whole gestures against a strip of 29 columns and reads where it comes to rest from the
 * style variable alone.
 */
import { expect, it } from 'vitest';
import { WeekSwipeManager } from './week-swipe-manager';

// At rest a column stands at -column * 124 + 4, so -1856 is column 15.
it.each([
  ['a slow drag past half a column', 14, -70, 0.05, 0, -1856],
  ['a short slow drag', 14, -50, 0.05, 0, -1732],
  ['a flick', 14, -50, 0.5, 0, -1980],
  ['a flick that came to rest', 14, -50, 0.5, 400, -1732],
  ['against the start', 0, 200, 1, 0, 4],
  ['against the end', 26, -200, 1, 0, -3296],
])('%s', (_name, column, distance, speed, restMs, translateX) => {
  const container = document.createElement('div');
  const manager = new WeekSwipeManager({
    columnsCount: 29,
    columnWidth: 124,
    containerWidth: 296,
    container,
    animationDuration: 300,
  });
  const durationMs = Math.abs(distance) / speed;
  manager.setColumnIndex(column);
  manager.initMoving(0, 0, 0);
  // The first step only sets the direction; the other three give equal samples, so their mean is
  // the row's speed.
  for (const share of [0.25, 0.5, 0.75, 1]) manager.setSwipeOffset(distance * share, 0, durationMs * share);
  manager.swipeToNearColumn(durationMs + restMs);
  expect(container.style.getPropertyValue('--translate-x')).toBe(`${translateX}px`);
});
