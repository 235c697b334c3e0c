import {
  addMonths,
  addWeeks,
  eachDayOfInterval,
  endOfMonth,
  endOfWeek,
  getWeekOfMonth,
  startOfMonth,
  startOfWeek,
} from 'date-fns';
import { FROM_MONDAY, type Interval, toInterval } from '@/foundation/dates';
import { getMonthWeeks } from '@/kit';

/** One page back or forth. */
export type PageStep = -1 | 1;

export interface WeekSet {
  weeks: Date[][];
  /** Days outside this month are drawn paler. */
  month: Date;
}

export function turnPage(date: Date, step: PageStep, isWeek: boolean): Date {
  return isWeek ? addWeeks(date, step) : addMonths(date, step);
}

/** The row of the date in its month, from 0. */
export function getWeekIndex(date: Date): number {
  return getWeekOfMonth(date, FROM_MONDAY) - 1;
}

/** What waits beside the shown page. */
export function getNeighbourSet(viewDate: Date, step: PageStep, isWeek: boolean): WeekSet {
  const date = turnPage(viewDate, step, isWeek);
  if (!isWeek) return { weeks: getMonthWeeks(date), month: date };
  return { weeks: [eachDayOfInterval(toInterval(getShownRange(date, true)))], month: viewDate };
}

/** The whole weeks of a page. */
export function getShownRange(viewDate: Date, isWeek: boolean): Interval {
  return {
    from: startOfWeek(isWeek ? viewDate : startOfMonth(viewDate), FROM_MONDAY),
    to: endOfWeek(isWeek ? viewDate : endOfMonth(viewDate), FROM_MONDAY),
  };
}
