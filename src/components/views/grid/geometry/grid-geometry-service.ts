/*
 * Passes each question about a position to the strategy active at that moment, and builds whole
 * cell rectangles from the answers. The two strategies are created once, when the module loads,
 * and are shared by all callers. Since the choice is made per call, fractions and minutes fit
 * together only while the active strategy stays the same.
 */
import type Fraction from 'fraction.js';
import type { CalendarDate, Interval } from '@/foundation/dates';
import { DefaultGridStrategy, type IntervalColumns } from './default-grid-strategy';
import { ExtendedHourGridStrategy, ExtendedHourGridUtils } from './extended-hour-grid-strategy';
import { type GridInset, ONE, ZERO } from './grid-inset';
import { type GridStrategy, gridStrategyService } from './grid-strategy-service';

/**
 * The Record type demands an entry for each GridStrategy value, so adding a value without a
 * strategy fails to compile.
 */
const strategies: Record<GridStrategy, DefaultGridStrategy> = {
  default: new DefaultGridStrategy(),
  extendedHour: new ExtendedHourGridStrategy(new ExtendedHourGridUtils()),
};

/**
 * A function, because a strategy kept in a constant would stay in use after the address has
 * changed.
 */
const getActive = () => strategies[gridStrategyService.activeStrategy];

/**
 * Takes the parameters from the class, so the forwarding members follow its signatures.
 * minutesInDay is left out because it is a number and Parameters accepts only functions.
 */
type Args<Name extends Exclude<keyof DefaultGridStrategy, 'minutesInDay'>> = Parameters<
  DefaultGridStrategy[Name]
>;

/** Every position in the time grid. Its callers never learn which strategy is at work. */
export const gridGeometryService = {
  get utilsByStrategy(): DefaultGridStrategy {
    return getActive();
  },
  get minutesInDay(): number {
    return getActive().minutesInDay;
  },
  getMinutesByDate: (date: Date) => getActive().getMinutesByDate(date),
  getMinutesByTopFraction: (top: Fraction) => getActive().getMinutesByTopFraction(top),
  getFractionByMinutes: (minutes: number) => getActive().getFractionByMinutes(minutes),
  getTop: (...args: Args<'getTop'>) => getActive().getTop(...args),
  getHeight: (...args: Args<'getHeight'>) => getActive().getHeight(...args),
  getLeft: (...args: Args<'getLeft'>) => getActive().getLeft(...args),
  getWidth: (...args: Args<'getWidth'>) => getActive().getWidth(...args),
  columnsCanBeOverlapped: (...args: Args<'columnsCanBeOverlapped'>) =>
    getActive().columnsCanBeOverlapped(...args),
  getDnDSnapStep: (...args: Args<'getDnDSnapStep'>) => getActive().getDnDSnapStep(...args),

  // This and makeCellInset use `this`, so they must be called on the service; the arrow functions
  // above can be passed around freely.
  makeFullWidthCellInset(event: Interval, day: CalendarDate, minHeight = 0): GridInset {
    const top = this.getTop(event, day);
    const height = this.getHeight(event, day, minHeight);
    // The bottom is not cut off at the end of the day: in the default strategy 23:55 with a
    // minimum of 15 gives 1435/1440 + 15/1440, which is above 1.
    return { top, height, bottom: top.add(height), left: ZERO, width: ONE, right: ONE };
  },

  /** `columns` are those of the event's cluster. */
  makeCellInset(
    columns: IntervalColumns,
    index: number,
    event: Interval,
    day: CalendarDate,
    minDuration: number,
  ): GridInset {
    const left = this.getLeft(columns, index);
    const width = this.getWidth(columns, index, event, left, minDuration);
    // The spread has to come first, so that the column's left, width and right replace those of
    // the full width.
    return { ...this.makeFullWidthCellInset(event, day, minDuration), left, width, right: left.add(width) };
  },
};

/** Where a moment stands in its day, by the clock on the wall like the cards. */
export function getDayFractionOfDate(date: Date): Fraction {
  // Noon is minute 720, which is 1/2 in the default strategy even on a day that lost an hour.
  return gridGeometryService.getFractionByMinutes(gridGeometryService.getMinutesByDate(date));
}
