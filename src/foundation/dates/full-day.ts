import { type CalendarDate, getDayReading, makeDay } from './calendar-date';
import { type DateValue, ensureDate, toIsoDateTime, toTimestamp } from './date-value';
import type { Interval } from './interval';
import { MS_IN_DAY } from './time-units';
import { getClockReading } from './timezone';

/*
 * A full-day event belongs to days of the calendar, wherever the device is. Such a day travels and is stored as its
 * UTC midnight.
 */

export function toFullDay(day: CalendarDate): Date {
  return new Date(getDayReading(day));
}

export function parseFullDay(value: DateValue): CalendarDate {
  const date = ensureDate(value);
  return makeDay(date.getUTCFullYear(), date.getUTCMonth() + 1, date.getUTCDate());
}

export function startOfUtcDay(time: number): number {
  return Math.floor(time / MS_IN_DAY) * MS_IN_DAY;
}

/** Ends that came from elsewhere, on midnights; one day long at least, since some clients end a day on its own date. */
export function toWholeDays({ from, to }: Interval<DateValue>): Interval {
  const first = startOfUtcDay(toTimestamp(from));
  return { from: new Date(first), to: new Date(Math.max(startOfUtcDay(toTimestamp(to)), first + MS_IN_DAY)) };
}

/** The UTC midnight of the day that the device's clock shows. */
export function startOfDayLocal(date: Date): Date {
  return new Date(startOfUtcDay(getClockReading(date)));
}

/** The last millisecond of that day, in UTC. */
export function endOfDayLocal(date: Date): Date {
  return new Date(startOfUtcDay(getClockReading(date)) + MS_IN_DAY - 1);
}

/** The way back: local midnight of the day that a full-day value names. */
export function fullDayToLocalDate(value: DateValue): Date {
  const date = ensureDate(value);
  return new Date(date.getUTCFullYear(), date.getUTCMonth(), date.getUTCDate());
}

/** The start or the end of an event as a date whose local fields name its day, for a full-day event as for a timed one. */
export function toLocalDate(date: Date, isFullDay: boolean): Date {
  return isFullDay ? fullDayToLocalDate(date) : date;
}

export function getLocalInterval({ from, to, fullDay }: Interval & { fullDay: boolean }): Interval {
  return { from: toLocalDate(from, fullDay), to: toLocalDate(to, fullDay) };
}

/** A bound of a full-day event as the API takes it. */
export function toFullDayIsoDateTime(value: DateValue): string {
  return toIsoDateTime(startOfDayLocal(ensureDate(value)));
}
