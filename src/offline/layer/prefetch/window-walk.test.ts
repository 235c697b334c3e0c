/*
 * Checks which intervals a prefetch walk visits and in what order, and how far its bound reaches
 * from today.
 */
import { expect, it } from 'vitest';
import { MS_IN_DAY, MS_IN_HOUR } from '@/foundation/dates';
import { getIntervalSteps, getMaxSyncBound } from './window-walk';

/**
 * Lets the cases be written in whole days, while the walk itself takes milliseconds.
 */
const inDays = ([past, future]: readonly [number, number]) => ({
  past: past * MS_IN_DAY,
  future: future * MS_IN_DAY,
});

it.each([
  ['the nearest days first', [0, 0], [-60, 60], 1, '0..30 -30..0 30..60 -60..-30'],
  ['long steps, cut at the bound', [0, 0], [-30, 120], 3, '0..90 -30..0 90..120'],
  ['nothing where all is covered', [-90, 90], [-90, 90], 1, ''],
  ['no step forward after that side was shortened', [-30, 90], [-60, 30], 1, '-60..-30'],
] as const)('walks %s', (_name, starts, bound, step, expected) => {
  // One step is 30 days here, so three make 90: forward from 0 that gives 0..90, and the rest is
  // cut at 120.
  const steps = getIntervalSteps(inDays(starts), inDays(bound), step);
  expect(steps.map(({ from, to }) => `${+from / MS_IN_DAY}..${+to / MS_IN_DAY}`).join(' ')).toBe(expected);
});

it.each([1, 31])('reaches a month back and a month ahead of January %i', (day) => {
  const settings = { precachePastOffset: 1, precacheFutureOffset: 1, changedInOffline: false };
  const today = new Date(2027, 0, day).getTime();
  const { past, future } = getMaxSyncBound(settings, today + 15 * MS_IN_HOUR);
  expect([past, future].map((time) => (time - today) / MS_IN_DAY)).toEqual([-30, 30]);
});
