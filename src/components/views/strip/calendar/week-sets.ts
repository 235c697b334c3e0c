import { chunk } from 'es-toolkit';
import {
  type CalendarDate,
  countDays,
  DAYS_IN_WEEK,
  type DayInterval,
  getMonthOf,
  getWeekOf,
  getWeeksAround,
  listDays,
  stepDays,
  stepMonths,
} from '@/foundation/dates';

/** One page back or forth. */
export type PageStep = -1 | 1;

export interface WeekSet {
  weeks: CalendarDate[][];
  /** Days outside the month of this one are drawn paler. */
  month: CalendarDate;
}

export function turnPage(day: CalendarDate, step: PageStep, isWeek: boolean): CalendarDate {
  return isWeek ? stepDays(day, step * DAYS_IN_WEEK) : stepMonths(day, step);
}

/** The whole weeks of a page. */
export function getShownRange(viewDate: CalendarDate, isWeek: boolean): DayInterval {
  return isWeek ? getWeekOf(viewDate) : getWeeksAround(getMonthOf(viewDate));
}

export function getMonthSet(month: CalendarDate): WeekSet {
  return { weeks: chunk(listDays(getShownRange(month, false)), DAYS_IN_WEEK), month };
}

/** The row of the day in its month, from 0. */
export function getWeekIndex(day: CalendarDate): number {
  return Math.floor(countDays(getShownRange(day, false).from, day) / DAYS_IN_WEEK);
}

/** What waits beside the shown page. */
export function getNeighbourSet(viewDate: CalendarDate, step: PageStep, isWeek: boolean): WeekSet {
  const day = turnPage(viewDate, step, isWeek);
  return isWeek ? { weeks: [listDays(getWeekOf(day))], month: viewDate } : getMonthSet(day);
}
