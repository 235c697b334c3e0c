/*
 * Works out, for a view and a date, which stretch of time to ask the server for and which one is
 * shown. Both lookups choose by view name and share the same helpers for whole weeks, whole days
 * and a span around the date. The two answers can differ for one view: the agenda fetches 14 days
 * either way but shows a single week.
 */
import { addDays, endOfDay, endOfMonth, endOfWeek, startOfDay, startOfMonth, startOfWeek } from 'date-fns';
import { TouchViewMode, ViewName } from '@/config';
import { ML_EVENTS_PAGE_DURATION } from '@/config/constants';
import { toUserTimezone } from '@/config/user-time';
import type { Interval } from '@/foundation/dates';
import { FROM_MONDAY } from '@/foundation/dates';
import { toUserZoneIfEnabled } from './user-zone';

export const INTERVAL_HALF_WIDTH_DAYS = 14;

/**
 * Widens outwards to a Monday start and a Sunday end, so the result may reach into neighbouring
 * months or years.
 */
function getWholeWeeks(first: Date, last: Date): Interval {
  return { from: startOfWeek(first, FROM_MONDAY), to: endOfWeek(last, FROM_MONDAY) };
}

/** The instants at which the user's day begins and ends. */
export function getDayInterval(date: Date): Interval {
  return { from: toUserZoneIfEnabled(startOfDay(date)), to: toUserZoneIfEnabled(endOfDay(date)) };
}

/**
 * Not rounded to whole days: from 15:00 with the defaults it ends at 15:00 tomorrow. The default
 * start is taken anew on each call.
 */
export function getDaysInterval(from = toUserTimezone(), days = 1): Interval {
  return { from, to: addDays(from, days) };
}

/**
 * The date's own day counts too, so a half of 14 gives 29 days: 15 March yields 1 March 00:00 to
 * the end of 29 March.
 */
function getHalfWidthInterval(date: Date, half = INTERVAL_HALF_WIDTH_DAYS): Interval {
  return { from: startOfDay(addDays(date, -half)), to: endOfDay(addDays(date, half)) };
}

function getYearWeeksInterval(year: number): Interval {
  return getWholeWeeks(new Date(year, 0, 1), new Date(year, 11, 31));
}

/** What is asked of the server for a view. */
export function getFetchInterval(view: ViewName, date: Date): Interval;
export function getFetchInterval(view: string, date: Date): Interval | undefined;
/**
 * A view name without a case gives undefined, which callers with a free string must handle; the
 * first overload spares callers with a `ViewName` that check.
 */
export function getFetchInterval(view: string, date: Date): Interval | undefined {
  switch (view) {
    case ViewName.DAY:
      return getDayInterval(date);
    case ViewName.WEEK:
    case ViewName.AGENDA:
      return getHalfWidthInterval(date);
    case ViewName.MONTH:
      return getWholeWeeks(startOfMonth(date), endOfMonth(date));
    case ViewName.YEAR:
      return getYearWeeksInterval(date.getFullYear());
    default:
      return undefined;
  }
}

/** What a view shows. */
export function getVisibleInterval(view: TouchViewMode, date: Date): Interval;
export function getVisibleInterval(view: string, date: Date): Interval | undefined;
export function getVisibleInterval(view: string, date: Date): Interval | undefined {
  switch (view) {
    case TouchViewMode.AGENDA:
      return getWholeWeeks(date, date);
    case TouchViewMode.DAY:
      return getDayInterval(date);
    case TouchViewMode.ML_EVENTS:
      // The date's own day comes on top of the page duration, as both ends are whole days.
      return { from: startOfDay(date), to: endOfDay(addDays(date, ML_EVENTS_PAGE_DURATION)) };
    case TouchViewMode.WEEK:
      return getHalfWidthInterval(date);
    case TouchViewMode.YEAR:
      return getYearWeeksInterval(date.getFullYear());
    default:
      return undefined;
  }
}
