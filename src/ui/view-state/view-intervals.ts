/*
 * Turns a view and a day into the days that are fetched or shown, and days into moments. Day
 * intervals name calendar days and include both ends. Only getMoments brings in a time zone, so
 * the choice of days does not depend on one. A view unknown to a switch gets undefined, which the
 * overloads for plain strings admit.
 */
import { addDays } from 'date-fns';
import { TouchViewMode, ViewName } from '@/config';
import { ML_EVENTS_PAGE_DURATION, USE_USER_TIMEZONE_FOR_EVENT_DATES } from '@/config/constants';
import { getUserTimezone } from '@/config/user-time';
import {
  type CalendarDate,
  type DayInterval,
  getDayStart,
  getMonthOf,
  getWeekOf,
  getWeeksAround,
  type Interval,
  makeDay,
  readDay,
  stepDays,
} from '@/foundation/dates';

export const INTERVAL_HALF_WIDTH_DAYS = 14;

/** From the moment at which the first day begins in the zone to the last millisecond of the last one. */
export function getMoments({ from, to }: DayInterval, timezone = getUserTimezone()): Interval {
  const zone = USE_USER_TIMEZONE_FOR_EVENT_DATES ? timezone : undefined;
  // The end is taken from the start of the following day, not by adding 24 hours, so a day on
  // which the clocks change is still covered whole.
  return {
    from: getDayStart(from, zone),
    to: new Date(getDayStart(stepDays(to, 1), zone).getTime() - 1),
  };
}

/** The moments at which the user's day begins and ends. */
export function getDayInterval(day: CalendarDate, timezone?: string): Interval {
  return getMoments({ from: day, to: day }, timezone);
}

/** So many days on from a moment. */
export function getDaysInterval(from = new Date(), days = 1): Interval {
  // Counts by the device's calendar and keeps the time of day: 10:00 with one day leads to 10:00
  // tomorrow.
  return { from, to: addDays(from, days) };
}

function getHalfWidthInterval(day: CalendarDate, half = INTERVAL_HALF_WIDTH_DAYS): DayInterval {
  // The day itself comes on top of both halves: with 14, 15 March gives 1 to 29 March, which is 29
  // days.
  return { from: stepDays(day, -half), to: stepDays(day, half) };
}

function getYearWeeksInterval(day: CalendarDate): DayInterval {
  const { year } = readDay(day);
  // Widened to whole weeks, so 2025 runs from 2024-12-30 to 2026-01-04.
  return getWeeksAround({ from: makeDay(year, 1, 1), to: makeDay(year, 12, 31) });
}

/** What is asked of the server for a view. */
export function getFetchInterval(view: ViewName, day: CalendarDate): DayInterval;
export function getFetchInterval(view: string, day: CalendarDate): DayInterval | undefined;
export function getFetchInterval(view: string, day: CalendarDate): DayInterval | undefined {
  switch (view) {
    case ViewName.DAY:
      return { from: day, to: day };
    case ViewName.WEEK:
    case ViewName.AGENDA:
      return getHalfWidthInterval(day);
    case ViewName.MONTH:
      return getWeeksAround(getMonthOf(day));
    case ViewName.YEAR:
      return getYearWeeksInterval(day);
    default:
      return undefined;
  }
}

/** What a view shows. */
export function getVisibleInterval(view: TouchViewMode, day: CalendarDate): DayInterval;
export function getVisibleInterval(view: string, day: CalendarDate): DayInterval | undefined;
export function getVisibleInterval(view: string, day: CalendarDate): DayInterval | undefined {
  switch (view) {
    case TouchViewMode.AGENDA:
      return getWeekOf(day);
    case TouchViewMode.DAY:
      return { from: day, to: day };
    case TouchViewMode.ML_EVENTS:
      // The last day is included too: from 16 March to 14 June is 90 steps but 91 days.
      return { from: day, to: stepDays(day, ML_EVENTS_PAGE_DURATION) };
    case TouchViewMode.WEEK:
      return getHalfWidthInterval(day);
    case TouchViewMode.YEAR:
      return getYearWeeksInterval(day);
    default:
      return undefined;
  }
}
