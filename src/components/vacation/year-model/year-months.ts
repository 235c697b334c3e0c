/*
 * Builds the twelve months of a year as whole weeks of typed days. The user's working week, the
 * calendar of that year and the fixed holidays go in; each day gets its type by the first rule
 * that fits, and the count of working days is taken from those types.
 */
import { format } from 'date-fns';
import { ru } from 'date-fns/locale/ru';
import { range } from 'es-toolkit';
import { getNonWorkingDays, toWeekdayIndexes } from '@/client/user';
import type { WeekDayName } from '@/config';
import {
  type CalendarDate,
  getMonthOf,
  getWeeksAround,
  listDays,
  MONTHS_IN_YEAR,
  makeDay,
  readDay,
  toClockDate,
} from '@/foundation/dates';
import { MONTH_NAME_PATTERN } from '../year-grid/year-list';
import {
  getYearHolidays,
  type Holiday,
  PRODUCTION_CALENDAR,
  type ProductionYear,
} from './production-calendar';

export const YearDayType = {
  ordinary: 'ordinary',
  weekend: 'weekend',
  holiday: 'holiday',
  reduced: 'reduced',
  /** Only fills the week. */
  otherMonth: 'otherMonth',
} as const;
export type YearDayType = (typeof YearDayType)[keyof typeof YearDayType];

export interface YearDay {
  number: number;
  date: CalendarDate;
  type: YearDayType;
  /**
   * Set on holidays only.
   */
  emoji?: string;
}

export interface YearMonth {
  /** Whole weeks. */
  days: YearDay[];
  /** January is 0. */
  monthNumber: number;
  /** "январь" */
  month: string;
  /**
   * Days that only fill the first and last week are left out.
   */
  workingDaysInMonthCount: number;
}

/**
 * The lists are optional, since a year may have no entry in the calendar.
 */
type YearCalendar = Partial<ProductionYear> & { holidays: readonly Holiday[] };

export function isWorkingDay(type: YearDayType | undefined): boolean {
  return type === YearDayType.ordinary || type === YearDayType.reduced;
}

export function getMonthName(day: CalendarDate): string {
  return format(toClockDate(day), MONTH_NAME_PATTERN, { locale: ru });
}

function getYearDayType(
  date: CalendarDate,
  monthNumber: number,
  nonWorkingWeekdays: readonly number[],
  calendar: YearCalendar,
): Pick<YearDay, 'type' | 'emoji'> {
  const { month, weekday } = readDay(date);
  // This comes before the holidays: 1 January in the last week of December is a mere filler there,
  // without an emoji.
  if (month - 1 !== monthNumber) return { type: YearDayType.otherMonth };
  const isoDate = String(date);
  const holiday = calendar.holidays.find((entry) => entry.date === isoDate);
  if (holiday) return { type: YearDayType.holiday, emoji: holiday.emoji };
  // Comes before the working weekends, or 2025-11-01, which is in both lists, would lose its
  // shortening.
  if (calendar.reducedDays?.includes(isoDate)) return { type: YearDayType.reduced };
  // Must come before the weekday is looked at: 2024-04-27 is a Saturday and would otherwise be a
  // day off.
  if (calendar.workingWeekends?.includes(isoDate)) return { type: YearDayType.ordinary };
  const isDayOff = nonWorkingWeekdays.includes(weekday) || calendar.extraWeekends?.includes(isoDate);
  return { type: isDayOff ? YearDayType.weekend : YearDayType.ordinary };
}

export function buildYearMonths(year: number, workingDays: readonly WeekDayName[]): YearMonth[] {
  const nonWorkingWeekdays = toWeekdayIndexes(getNonWorkingDays(workingDays));
  // Spreading undefined adds nothing, so a year without an entry needs no case of its own.
  const calendar = { ...PRODUCTION_CALENDAR[year], holidays: getYearHolidays(year) };

  return range(MONTHS_IN_YEAR).map((monthNumber) => {
    // Months count from 0 here and from 1 in makeDay and readDay.
    const first = makeDay(year, monthNumber + 1, 1);
    const days = listDays(getWeeksAround(getMonthOf(first))).map((date) => ({
      number: readDay(date).date,
      date,
      ...getYearDayType(date, monthNumber, nonWorkingWeekdays, calendar),
    }));
    const workingDaysInMonthCount = days.filter(({ type }) => isWorkingDay(type)).length;
    return { days, monthNumber, month: getMonthName(first), workingDaysInMonthCount };
  });
}
