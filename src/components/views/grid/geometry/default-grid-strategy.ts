/*
 * Turns events and clock minutes into exact fractions of the grid's height and width, and tops
 * back into minutes. The vertical methods rest on minutesInDay and getFractionByMinutes, which a
 * subclass can replace to change the scale; the horizontal ones need only the columns and the
 * times. A caller takes getLeft first, because getWidth subtracts it from the right edge.
 */
import Fraction from 'fraction.js';
import { type CalendarDate, getClockReading, type Interval, MINUTES_IN_DAY } from '@/foundation/dates';
import { findFirstReaching } from './find-first-reaching';
import { clipToDay, getClockMinute, getStretchedEnd, isOverlappingWithMinDuration } from './wall-clock';

/** Columns of cells, each in the order of time. */
export type IntervalColumns = readonly (readonly { data: Interval }[])[];

/** A day of equal minutes. */
export class DefaultGridStrategy {
  readonly minutesInDay: number = MINUTES_IN_DAY;

  getMinutesByDate(date: Date): number {
    return getClockMinute(date);
  }

  getMinutesByTopFraction(top: Fraction): number {
    return Math.round(top.mul(this.minutesInDay).valueOf());
  }

  getFractionByMinutes(minutes: number): Fraction {
    return new Fraction(minutes, this.minutesInDay);
  }

  getTop(event: Interval, day: CalendarDate): Fraction {
    return this.getFractionByMinutes(clipToDay(event, day).start);
  }

  getHeight(event: Interval, day: CalendarDate, minHeight = 0): Fraction {
    // An event of no length with a minHeight of 15 is 15/1440 high; without a minimum its height
    // is 0.
    return new Fraction(Math.max(clipToDay(event, day).minutes, minHeight), this.minutesInDay);
  }

  getLeft(columns: IntervalColumns, index: number): Fraction {
    return new Fraction(index, columns.length);
  }

  getWidth(
    columns: IntervalColumns,
    index: number,
    event: Interval,
    left: Fraction,
    minDuration: number,
  ): Fraction {
    const spanned = this.columnsCanBeOverlapped(event, columns.slice(index + 1), minDuration);
    // In column 1 of 4 with 2 columns spanned, the right edge is 3/4 and the left 1/4, so the
    // width is 1/2.
    return new Fraction(index + spanned, columns.length).sub(left);
  }

  /** How many columns a card takes: its own, and the free ones up to the first that would cover it. */
  columnsCanBeOverlapped(event: Interval, laterColumns: IntervalColumns, minDuration: number): number {
    const start = getClockReading(event.from);
    const firstTaken = laterColumns.findIndex((column) => {
      // The search is binary, so stretched ends must not fall along the column. One candidate is
      // enough: entries before it end too early, and those after it start no sooner, so if it
      // begins too late they do as well.
      const next = findFirstReaching(column, ({ data }) => getStretchedEnd(data, minDuration) > start);
      return next !== undefined && isOverlappingWithMinDuration(next.data, event, minDuration);
    });
    // With no column taken the search gives -1, and the card reaches across all the later ones.
    return 1 + (firstTaken < 0 ? laterColumns.length : firstTaken);
  }

  getDnDSnapStep(step: number, _top: Fraction): number {
    return step;
  }
}
