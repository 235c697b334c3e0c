import { endOfDayLocal, parseDate, startOfDayLocal, startOfUtcDay } from '@/foundation/dates';
import { isValidInterval, type TimeInterval } from './event-intervals';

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
export function isEventInInterval(
  event: TimeInterval,
  asked: AskedInterval,
  isFullDay: () => boolean,
): boolean | undefined {
  if (!isValidInterval(event)) return undefined;
  // By the clock, as the server answers: most events are of other times, and that is all there is to know of them.
  if (!overlaps(event, asked)) return false;
  if (!isFullDay()) return true;
  // A full-day event belongs to a calendar date, wherever the device is; the clock would also show it a day off.
  const days = { from: startOfUtcDay(event.from), to: startOfUtcDay(event.to) };
  return days.from === days.to ? undefined : overlaps(days, asked.days);
}

/** Touching ends do not count, except for an event without a length, which has nothing else. */
export function overlaps(event: TimeInterval, asked: TimeInterval): boolean {
  if (event.from === event.to) return asked.from <= event.from && event.to <= asked.to;
  return event.from < asked.to && asked.from < event.to;
}
