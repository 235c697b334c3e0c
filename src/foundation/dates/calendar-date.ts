import type { Interval } from './interval';
import { DAYS_IN_WEEK, MONTHS_IN_YEAR, MS_IN_DAY } from './time-units';
import { getClockReading, getMomentInTimezone } from './timezone';

declare const calendarDate: unique symbol;

/**
 * A day of the calendar. It is no instant, so neither a zone nor a clock change can move it: whatever keeps a day keeps
 * this. It is the text "2027-03-14": equal days are equal, and a later one is greater. The compiler does not take it for
 * a text, since `new Date` and the date library read such a text as midnight in Greenwich, in America the day before.
 */
export interface CalendarDate {
  readonly [calendarDate]: true;
}

/** Both ends are inside. */
export type DayInterval = Interval<CalendarDate>;

const ISO_DAY = /^\d{4}-\d\d-\d\d$/;

function isDayText(value: unknown): value is CalendarDate {
  return typeof value === 'string' && ISO_DAY.test(value);
}

/** What the clock reads as the day begins. */
export function getDayReading(day: CalendarDate): number {
  return Date.parse(String(day));
}

/** Throws for what is no time, and for years that the text has no room for. */
function getDayOfReading(reading: number): CalendarDate {
  const text = new Date(reading).toISOString().slice(0, 10);
  if (isDayText(text)) return text;
  throw new RangeError(`No day of the calendar: ${text}`);
}

/** Whether the calendar has days before and after all of that year's, as a view or an event of it needs. */
export function isYearWithin(year: number): boolean {
  return year > 0 && year < 9999;
}

/** Nothing for what is no day, such as 30 February. */
export function parseDay(text: unknown): CalendarDate | undefined {
  if (!isDayText(text)) return undefined;
  const [year = 0, month = 0, date = 0] = String(text).split('-').map(Number);
  return makeDay(year, month, date) === text ? text : undefined;
}

/** January is 1. A day beyond its month rolls over into the next one. */
export function makeDay(year: number, month: number, day: number): CalendarDate {
  return getDayOfReading(Date.UTC(year, month - 1, day));
}

/** The day that a date shows on the device's clock, which is where all dates to show have theirs. */
export function toCalendarDate(date: Date): CalendarDate {
  return getDayOfReading(getClockReading(date));
}

/** The way back: the day at so many minutes by the device's clock. A time that a clock change skips is an hour later. */
export function toClockDate(day: CalendarDate, minutes = 0): Date {
  const { year, month, date } = readDay(day);
  return new Date(year, month - 1, date, 0, minutes);
}

/** The moment at which the day begins in the zone; without one, on the device. */
export function getDayStart(day: CalendarDate, timezone?: string): Date {
  return timezone ? getMomentInTimezone(getDayReading(day), timezone) : toClockDate(day);
}

export interface DayFields {
  year: number;
  /** January is 1. */
  month: number;
  date: number;
  /** Sunday is 0. */
  weekday: number;
}

export function readDay(day: CalendarDate): DayFields {
  const utc = new Date(getDayReading(day));
  return {
    year: utc.getUTCFullYear(),
    month: utc.getUTCMonth() + 1,
    date: utc.getUTCDate(),
    weekday: utc.getUTCDay(),
  };
}

export function stepDays(day: CalendarDate, count: number): CalendarDate {
  return getDayOfReading(getDayReading(day) + count * MS_IN_DAY);
}

/** The 31st has no place in June: the last day of the month takes it in. */
export function stepMonths(day: CalendarDate, count: number): CalendarDate {
  const { year, month, date } = readDay(day);
  const lastDay = makeDay(year, month + count + 1, 0);
  return makeDay(year, month + count, Math.min(date, readDay(lastDay).date));
}

export function stepToYear(day: CalendarDate, year: number): CalendarDate {
  return stepMonths(day, (year - readDay(day).year) * MONTHS_IN_YEAR);
}

export function countDays(from: CalendarDate, to: CalendarDate): number {
  return (getDayReading(to) - getDayReading(from)) / MS_IN_DAY;
}

export function listDays({ from, to }: DayInterval): CalendarDate[] {
  return Array.from({ length: countDays(from, to) + 1 }, (_, index) => stepDays(from, index));
}

export function isDayInside({ from, to }: DayInterval, day: CalendarDate): boolean {
  return from <= day && day <= to;
}

/** From Monday to Sunday. */
export function getWeekOf(day: CalendarDate): DayInterval {
  const from = stepDays(day, -((readDay(day).weekday + DAYS_IN_WEEK - 1) % DAYS_IN_WEEK));
  return { from, to: stepDays(from, DAYS_IN_WEEK - 1) };
}

export function getMonthOf(day: CalendarDate): DayInterval {
  const { year, month } = readDay(day);
  return { from: makeDay(year, month, 1), to: makeDay(year, month + 1, 0) };
}

/** The whole weeks around a period. */
export function getWeeksAround({ from, to }: DayInterval): DayInterval {
  return { from: getWeekOf(from).from, to: getWeekOf(to).to };
}
