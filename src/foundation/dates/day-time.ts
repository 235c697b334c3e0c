import { type DateValue, ensureDate, parseDate } from './date-value';
import { MS_IN_DAY } from './time-units';

const DAYS_IN_STEP = 30;

/** Steps of 30 days, not calendar months: 31 January and one step is 1 or 2 March. */
export function addMonthsApprox(value: DateValue, steps: number): Date {
  return new Date(ensureDate(value).getTime() + steps * DAYS_IN_STEP * MS_IN_DAY);
}

export function subMonthsApprox(value: DateValue, steps: number): Date {
  return addMonthsApprox(value, -steps);
}

/** The next date with that day of the month, later than the given day, at the same time of day. */
export function nextDateWithDayOfMonth(date: Date, dayOfMonth: number): Date {
  const next = new Date(date);
  const monthsAhead = date.getDate() < dayOfMonth ? 0 : 1;
  next.setMonth(date.getMonth() + monthsAhead, dayOfMonth);
  return next;
}

export function isMidnight(date: Date): boolean {
  return date.getHours() === 0 && date.getMinutes() === 0;
}

function getTimeOfDay(date: Date): [hours: number, minutes: number, seconds: number, ms: number] {
  return [date.getHours(), date.getMinutes(), date.getSeconds(), date.getMilliseconds()];
}

/**
 * The day of the first value at the wall-clock time of the second. The clock is set, not added to midnight:
 * on the day of a clock change noon is 11 or 13 hours after midnight.
 */
export function withTimeOfDay(day: DateValue, timeSource: DateValue): Date {
  const date = parseDate(day);
  date.setHours(...getTimeOfDay(ensureDate(timeSource)));
  return date;
}

export function timeOfDayDiffers(a: DateValue, b: DateValue): boolean {
  const timeOfB = getTimeOfDay(ensureDate(b));
  return getTimeOfDay(ensureDate(a)).some((part, index) => part !== timeOfB[index]);
}
