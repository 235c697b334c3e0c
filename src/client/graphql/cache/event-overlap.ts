import { endOfDayLocal, MS_IN_DAY, parseDate, startOfDayLocal, toTimestamp } from '@/foundation/dates';
import { isValidInterval, type TimeInterval } from './event-intervals';

export interface EventTimes {
  from: string;
  to: string;
  fullDay?: boolean;
}

/** The asked interval, with the calendar days that it takes on this device. */
export interface AskedInterval extends TimeInterval {
  days: TimeInterval;
}

export function toAskedInterval(from: string, to: string): AskedInterval {
  const start = parseDate(from);
  const end = parseDate(to);
  // An end at midnight does not open another day.
  const lastInstant = new Date(Math.max(start.getTime(), end.getTime() - 1));
  return {
    from: start.getTime(),
    to: end.getTime(),
    days: { from: startOfDayLocal(start).getTime(), to: endOfDayLocal(lastInstant).getTime() },
  };
}

/** Nothing for an event whose times make no interval. */
export function isEventInInterval(event: EventTimes, asked: AskedInterval): boolean | undefined {
  const interval = { from: toTimestamp(event.from), to: toTimestamp(event.to) };
  if (!isValidInterval(interval)) return undefined;
  if (!event.fullDay) return overlaps(interval, asked);
  const days = { from: startOfUtcDay(interval.from), to: startOfUtcDay(interval.to) };
  if (days.from === days.to) return undefined;
  // A full-day event belongs to a calendar date, wherever the device is: by the clock alone it would also show a day
  // early or late. The clock counts all the same, because the server answers by it.
  return overlaps(days, asked.days) && overlaps(interval, asked);
}

function startOfUtcDay(time: number): number {
  return Math.floor(time / MS_IN_DAY) * MS_IN_DAY;
}

/** Touching ends do not count, except for an event without a length, which has nothing else. */
export function overlaps(event: TimeInterval, asked: TimeInterval): boolean {
  if (event.from === event.to) return asked.from <= event.from && event.to <= asked.to;
  return event.from < asked.to && asked.from < event.to;
}
