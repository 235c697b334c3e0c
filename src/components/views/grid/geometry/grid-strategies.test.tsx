/*
 * Pins how both strategies convert between minutes and fractions: rounding, a day with a clock
 * change, and a grid with one stretched hour. There the fractions are multiplied by 1500 to read
 * them as grid minutes. Faked time and environment are put back after each test.
 */
import Fraction from 'fraction.js';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { at, DAY, makeEvent } from '../testing/sample-day';
import { DefaultGridStrategy } from './default-grid-strategy';
import { ExtendedHourGridStrategy, ExtendedHourGridUtils } from './extended-hour-grid-strategy';
import { getDayFractionOfDate } from './grid-geometry-service';

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

it('rounds half a minute up', () => {
  // 1/2880 of 1440 minutes is 0.5, which Math.round takes up to 1.
  expect(new DefaultGridStrategy().getMinutesByTopFraction(new Fraction(1, 2880))).toBe(1);
});

it('puts noon in the middle of a day of 23 hours', () => {
  // The day below loses an hour in this zone; by elapsed time noon would be at 11/23.
  vi.stubEnv('TZ', 'America/Los_Angeles');
  expect(getDayFractionOfDate(new Date(2027, 2, 14, 12)).toFraction()).toBe('1/2');
});

describe('with the hour from 10:00 stretched', () => {
  const strategy = new ExtendedHourGridStrategy(new ExtendedHourGridUtils());
  // Only the hour matters to the strategy: 10:20 gives a stretched hour from 600 to 660.
  beforeEach(() => void vi.setSystemTime(at('10:20')));

  // One minute before the stretched hour, one inside it and one after it, each also converted
  // back.
  it.each([
    [590, 590, 15],
    [630, 660, 30],
    [700, 760, 15],
  ])('minute %i lies at %i', (minute, gridMinute, snapStep) => {
    const top = strategy.getFractionByMinutes(minute);
    expect(top.mul(1500).valueOf()).toBe(gridMinute);
    expect(strategy.getMinutesByTopFraction(top)).toBe(minute);
    expect(strategy.getDnDSnapStep(15, top)).toBe(snapStep);
  });

  it.each([
    ['A 09:30 10:30', 90],
    ['A 09:00 10:00', 60],
    ['A 00:00 24:00', 1500],
    ['A 10:10 10:10', 15],
  ])('%s is %i high', (event, height) => {
    expect(strategy.getHeight(makeEvent(event), DAY, 15).mul(1500).valueOf()).toBe(height);
  });
});
