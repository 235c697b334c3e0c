import { type CalendarDate, isDayInside, listDays, readDay } from '@/foundation/dates';
import { isWorkingDay, type YearDay, YearDayType, type YearMonth } from '../year-model/year-months';

/** The average number of calendar days in a month, by which the law reckons vacation pay. */
const AVERAGE_MONTH_DAYS = 29.3;

const signedNumber = new Intl.NumberFormat('ru-RU', { useGrouping: false, signDisplay: 'exceptZero' });

/** Whole rubles. */
export interface VacationPay {
  /** For the working days around the vacation, in its first and its last month. */
  userSalary: number;
  vacationPay: number;
  firstMonthSalary: number;
  nextMonthSalary: number;
  /** How many months the vacation touches. */
  countOfMonth: number;
}

const getPayPerDay = (salary: number) => Math.round(salary / AVERAGE_MONTH_DAYS);

export function computeVacationPay(
  salary: number,
  months: readonly YearMonth[],
  first: CalendarDate,
  last = first,
): VacationPay {
  const getMonth = (day: CalendarDate) => readDay(day).month - 1;
  const findMonth = (day: CalendarDate) => months.find(({ monthNumber }) => monthNumber === getMonth(day));
  const findType = (day: CalendarDate) => findMonth(day)?.days.find(({ date }) => date === day)?.type;

  function getWages(month: YearMonth | undefined, isWorked: (day: YearDay) => boolean): number {
    const count = month?.days.filter((day) => isWorkingDay(day.type) && isWorked(day)).length;
    return month && count ? (count * salary) / month.workingDaysInMonthCount : 0;
  }

  const before = getWages(findMonth(first), ({ date }) => date < first);
  const after = getWages(findMonth(last), ({ date }) => date > last);
  const days = listDays({ from: first, to: last });
  const monthsApart = getMonth(last) - getMonth(first);
  // Wages of a third month have no row of their own, and then the two rows are left empty.
  const isTracked = after === 0 || monthsApart === 0 || monthsApart === 1;

  return {
    userSalary: Math.round(before + after),
    vacationPay: days.filter((day) => findType(day) !== YearDayType.holiday).length * getPayPerDay(salary),
    firstMonthSalary: isTracked ? Math.round(before + (monthsApart === 0 ? after : 0)) : 0,
    nextMonthSalary: monthsApart === 1 ? Math.round(after) : 0,
    countOfMonth: new Set(days.map(getMonth)).size,
  };
}

/** What a vacation day of each type gains or loses against working. */
export function getDayCosts(
  salary: number,
  workingDaysInMonthCount: number,
): Partial<Record<YearDayType, string>> {
  const pay = getPayPerDay(salary);
  const instead = signedNumber.format(Math.round(pay - salary / workingDaysInMonthCount));
  return { ordinary: instead, reduced: instead, weekend: `+${pay}` };
}

export function isDayInVacation(day: CalendarDate, start?: CalendarDate, end = start): boolean {
  return start !== undefined && end !== undefined && isDayInside({ from: start, to: end }, day);
}
