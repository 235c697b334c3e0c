import { type DateValue, ensureDate, toIsoDateTime } from './date-value';
import type { Interval } from './interval';
import { MS_IN_DAY } from './time-units';

/*
 * A full-day event belongs to a calendar date, wherever the device is. Such a date travels and is stored as its
 * UTC midnight, so it is written from local fields and read back by its UTC fields; the device's offset never
 * takes part.
 */

/** The UTC midnight of the date's local calendar day. */
export function startOfDayLocal(date: Date): Date {
  return new Date(Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()));
}

/** The last millisecond, in UTC, of the date's local calendar day. */
export function endOfDayLocal(date: Date): Date {
  return new Date(Date.UTC(date.getFullYear(), date.getMonth(), date.getDate(), 23, 59, 59, 999));
}

/** The way back: local midnight of the calendar date that a full-day value names. */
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

export function startOfUtcDay(time: number): number {
  return Math.floor(time / MS_IN_DAY) * MS_IN_DAY;
}
