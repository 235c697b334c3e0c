import { type DateValue, ensureDate, getTimezoneOffset, MS_IN_DAY, MS_IN_MINUTE } from '@/foundation/dates';
import { fromWallClock, getWallTimeOfDay, startOfWallDay, toWallClock, type WallClock } from './wall-clock';

/*
 * The backend answers for a user, whose zone need not be that of the process: a server in one country keeps the
 * calendars of another. So whatever depends on a zone takes it, and nothing here asks the platform for its own.
 */

/** A moment as callers hold it: milliseconds, a date, or its text. */
export type Instant = DateValue | number;

const TEXT_WITH_OFFSET = /T.*(?:Z|[+-]\d\d(?::?\d\d)?)$/;

/** Milliseconds since the epoch. The API's texts carry their offset; a bare date is the UTC midnight. */
export function toEpochMs(value: Instant): number {
  if (typeof value === 'number') return value;
  if (typeof value !== 'string' || TEXT_WITH_OFFSET.test(value)) return ensureDate(value).getTime();
  return ensureDate(value.includes('T') ? `${value}Z` : `${value}T00:00:00Z`).getTime();
}

function formatOffset(minutes: number): string {
  if (minutes === 0) return 'Z';
  const distance = Math.abs(minutes);
  const parts = [Math.floor(distance / 60), distance % 60].map((part) => String(part).padStart(2, '0'));
  return `${minutes < 0 ? '-' : '+'}${parts.join(':')}`;
}

/** What the clocks of the zone show, with their offset: "2024-03-05T12:00:00+03:00". */
export function toIsoDateTime(value: Instant, timezone: string): string {
  const timestamp = toEpochMs(value);
  const offset = getTimezoneOffset(timezone, new Date(timestamp));
  return new Date(timestamp + offset * MS_IN_MINUTE).toISOString().slice(0, 19) + formatOffset(offset);
}

/** "2024-03-05T09:00:00Z" */
export function toIsoUtcSeconds(value: Instant): string {
  return `${new Date(toEpochMs(value)).toISOString().slice(0, 19)}Z`;
}

/**
 * The calendar day of a bound of a full-day event, as its UTC midnight. A value that is one already stays:
 * west of Greenwich its clocks show the day before, and the event would move there.
 */
export function toFullDayTimestamp(value: Instant, timezone: string): number {
  const timestamp = toEpochMs(value);
  return timestamp % MS_IN_DAY === 0 ? timestamp : startOfWallDay(toWallClock(timestamp, timezone));
}

export function toFullDayIsoDateTime(value: Instant, timezone: string): string {
  return toIsoDateTime(toFullDayTimestamp(value, timezone), timezone);
}

/**
 * What the clocks show at a moment. In the hour that they skip, a text may say more than its moment does:
 * "02:30+01:00" is the same as "03:30+02:00", but a series that begins so goes on at 02:30.
 */
export function readWallClock(value: Instant, timezone: string): WallClock {
  const timestamp = toEpochMs(value);
  const shown = toWallClock(timestamp, timezone);
  const written = typeof value === 'string' ? Date.parse(`${value.slice(0, 19)}Z`) : shown;
  return written < shown && fromWallClock(written, timezone) === timestamp ? written : shown;
}

/** The reverse: a time that the clocks skip is written as it was meant. */
export function writeWallClock(wallClock: WallClock, timezone: string): string {
  const offset = (wallClock - fromWallClock(wallClock, timezone)) / MS_IN_MINUTE;
  return new Date(wallClock).toISOString().slice(0, 19) + formatOffset(offset);
}

/** The day of the first value at the time of day of the second. */
function toWallClockOnDay(day: Instant, timeSource: Instant, timezone: string): WallClock {
  const date = startOfWallDay(toWallClock(toEpochMs(day), timezone));
  return date + getWallTimeOfDay(readWallClock(timeSource, timezone));
}

/** The moment at which the clocks show what `toWallClockOnDay` gives. */
export function withTimeOfDay(day: Instant, timeSource: Instant, timezone: string): number {
  return fromWallClock(toWallClockOnDay(day, timeSource, timezone), timezone);
}

/** Whether the second value is not where a series at the first one's time of day would put it. */
export function timeOfDayDiffers(usual: Instant, other: Instant, timezone: string): boolean {
  // The clocks show some times twice, and others never.
  const isShownAlike = toWallClockOnDay(other, usual, timezone) === toWallClock(toEpochMs(other), timezone);
  return !isShownAlike && withTimeOfDay(other, usual, timezone) !== toEpochMs(other);
}
