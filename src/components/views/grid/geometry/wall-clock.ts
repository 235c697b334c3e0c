import {
  type CalendarDate,
  getClockReading,
  getDayReading,
  hoursToMinutes,
  type Interval,
  MINUTES_IN_DAY,
  MINUTES_IN_HOUR,
  MS_IN_MINUTE,
} from '@/foundation/dates';

/*
 * The grid has 24 rows on every day, also on one of 23 or 25 hours. So its times are readings of the clock on
 * the wall, never time elapsed: an event from 01:00 to 04:00 fills three rows even when it lasts two hours.
 */

function getWallMinutes({ from, to }: Interval): number {
  return Math.trunc((getClockReading(to) - getClockReading(from)) / MS_IN_MINUTE);
}

/** Where the event's card ends: a short one is drawn at the minimum height. In wall time. */
export function getStretchedEnd(event: Interval, minMinutes: number): number {
  return getClockReading(event.from) + Math.max(getWallMinutes(event), minMinutes) * MS_IN_MINUTE;
}

/** Intervals that only touch do not overlap. */
export function isOverlappingWithMinDuration(a: Interval, b: Interval, minMinutes?: number): boolean {
  if (!minMinutes) return a.from < b.to && b.from < a.to;
  return (
    getClockReading(a.from) < getStretchedEnd(b, minMinutes) &&
    getClockReading(b.from) < getStretchedEnd(a, minMinutes)
  );
}

/** The part of an event that lies in a day: its first minute of that day, and its whole minutes there. */
export function clipToDay({ from, to }: Interval, day: CalendarDate): { start: number; minutes: number } {
  const dayStart = getDayReading(day);
  const start = Math.max((getClockReading(from) - dayStart) / MS_IN_MINUTE, 0);
  const end = Math.min((getClockReading(to) - dayStart) / MS_IN_MINUTE, MINUTES_IN_DAY);
  return { start: Math.floor(start), minutes: Math.max(Math.trunc(end - start), 0) };
}

/** "09:05"; written by hand because a week asks for thousands of them. */
export function formatMinutesAsClock(minutes: number): string {
  const ofDay = minutes % MINUTES_IN_DAY;
  const twoDigits = (value: number) => (value < 10 ? `0${value}` : value);
  return `${twoDigits(Math.floor(ofDay / MINUTES_IN_HOUR))}:${twoDigits(ofDay % MINUTES_IN_HOUR)}`;
}

export function getClockMinute(date: Date): number {
  return hoursToMinutes(date.getHours(), date.getMinutes());
}

export function formatClock(date: Date): string {
  return formatMinutesAsClock(getClockMinute(date));
}
