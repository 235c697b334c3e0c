/*
 * Lays a day out on 1500 grid minutes instead of 1440, because each minute of the current hour
 * counts twice. The utils convert between clock and grid, and the strategy puts them in place of
 * the base class's vertical conversions; left and width stay as inherited. The hour is read anew
 * on each call, so a fraction made before the hour turns may convert back to another minute after
 * it.
 */
import { clamp } from 'es-toolkit';
import Fraction from 'fraction.js';
import { toUserTimezone } from '@/config/user-time';
import { type CalendarDate, type Interval, MINUTES_IN_DAY, MINUTES_IN_HOUR } from '@/foundation/dates';
import { DefaultGridStrategy } from './default-grid-strategy';
import { clipToDay } from './wall-clock';

const GRID_MINUTES_IN_DAY = MINUTES_IN_DAY + MINUTES_IN_HOUR;

/** Between minutes of the clock and minutes of the grid. The stretched hour moves with the clock. */
export class ExtendedHourGridUtils {
  get extHourStartMinute(): number {
    return toUserTimezone().getHours() * MINUTES_IN_HOUR;
  }

  get extHourInterval(): [start: number, end: number] {
    const start = this.extHourStartMinute;
    return [start, start + MINUTES_IN_HOUR];
  }

  /** The grid minutes that the stretched hour adds above a minute of the clock. */
  getExtByMinutes(minutes: number): number {
    // With the hour starting at 600, minute 590 adds 0, 630 adds 30 and 700 adds the full 60, so
    // they lie at 590, 660 and 760.
    return clamp(minutes - this.extHourStartMinute, 0, MINUTES_IN_HOUR);
  }

  getFractionWithExt(minutes: number): Fraction {
    return new Fraction(minutes + this.getExtByMinutes(minutes), GRID_MINUTES_IN_DAY);
  }

  getExtByFraction(top: Fraction): number {
    const gridMinutes = top.mul(GRID_MINUTES_IN_DAY).valueOf();
    // The way back, from grid minutes: 660 is 60 into the 120 of the stretched hour, and half of
    // that, 30, is what must be taken off to get minute 630.
    return clamp(gridMinutes - this.extHourStartMinute, 0, 2 * MINUTES_IN_HOUR) / 2;
  }

  getMinutesByTopFraction(top: Fraction): number {
    return Math.round(top.mul(GRID_MINUTES_IN_DAY).valueOf() - this.getExtByFraction(top));
  }
}

/** A day whose current hour is twice as tall as the others. */
export class ExtendedHourGridStrategy extends DefaultGridStrategy {
  override readonly minutesInDay = GRID_MINUTES_IN_DAY;
  readonly gridExtHourUtils: ExtendedHourGridUtils;

  constructor(gridExtHourUtils: ExtendedHourGridUtils) {
    super();
    this.gridExtHourUtils = gridExtHourUtils;
  }

  override getMinutesByTopFraction(top: Fraction): number {
    return this.gridExtHourUtils.getMinutesByTopFraction(top);
  }

  override getFractionByMinutes(minutes: number): Fraction {
    return this.gridExtHourUtils.getFractionWithExt(minutes);
  }

  override getHeight(event: Interval, day: CalendarDate, minHeight = 0): Fraction {
    const { start, minutes } = clipToDay(event, day);
    const utils = this.gridExtHourUtils;
    // From 09:30 to 10:30, with the hour from 10:00 stretched, this is 30 - 0, which makes the 60
    // minutes 90 high.
    const countedTwice = utils.getExtByMinutes(start + minutes) - utils.getExtByMinutes(start);
    // The minimum is compared after stretching: 10 minutes inside the hour count as 20 and already
    // exceed a minimum of 15.
    return new Fraction(Math.max(minutes + countedTwice, minHeight), this.minutesInDay);
  }

  override getDnDSnapStep(step: number, top: Fraction): number {
    const minutes = this.getMinutesByTopFraction(top);
    const [start, end] = this.gridExtHourUtils.extHourInterval;
    // A step of 15 becomes 30 grid minutes here, which is still 15 minutes of the clock. Both ends
    // of the hour count as inside.
    return minutes >= start && minutes <= end ? 2 * step : step;
  }
}
