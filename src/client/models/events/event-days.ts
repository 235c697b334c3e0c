import {
  type CalendarDate,
  ensureDate,
  getClockReading,
  getDayReading,
  type Interval,
  MS_IN_DAY,
} from '@/foundation/dates';
import type { EventTimes } from './calendar-event';

/** What the clock on the wall reads at the event's ends. A full-day event's ends are readings already. */
function getReadings({ from, to, fullDay }: EventTimes): Interval<number> {
  const read = (date: Date) => (fullDay ? date.getTime() : getClockReading(date));
  return { from: read(ensureDate(from)), to: read(ensureDate(to)) };
}

/** Such an event stands above the grid, not in it. */
export function isFullDayLike(event: EventTimes): boolean {
  if (event.fullDay) return true;
  const { from, to } = getReadings(event);
  return to - from >= MS_IN_DAY;
}

export function splitFullDayEvents<E extends EventTimes>(
  events: readonly E[],
): { inDayEvents: E[]; fullDayEvents: E[] } {
  const inDayEvents: E[] = [];
  const fullDayEvents: E[] = [];
  for (const event of events) (isFullDayLike(event) ? fullDayEvents : inDayEvents).push(event);
  return { inDayEvents, fullDayEvents };
}

/**
 * The places of an event's first and last day, counted from the given day on: 0 is that day itself. An event that ends
 * at midnight is over with its day.
 */
export function getDaySpan(event: EventTimes, firstDay: CalendarDate): Interval<number> {
  const { from, to } = getReadings(event);
  const getPlace = (reading: number) => Math.floor((reading - getDayReading(firstDay)) / MS_IN_DAY);
  return { from: getPlace(from), to: getPlace(Math.max(from, to - 1)) };
}

function isOnDay(event: EventTimes, day: CalendarDate): boolean {
  const { from, to } = getDaySpan(event, day);
  return from <= 0 && to >= 0;
}

/** From midnight to midnight, whatever its other days are like: a festival has such days between its first and last. */
export function takesWholeDay(event: EventTimes, day: CalendarDate): boolean {
  const { from, to } = getReadings(event);
  const start = getDayReading(day);
  return from <= start && to >= start + MS_IN_DAY;
}

export function takesPartOfDay(event: EventTimes, day: CalendarDate): boolean {
  return isOnDay(event, day) && !takesWholeDay(event, day);
}

export function isInDayEventOnDate(event: EventTimes, day: CalendarDate): boolean {
  return !isFullDayLike(event) && isOnDay(event, day);
}

export function isFullDayEventOnDate(event: EventTimes, day: CalendarDate): boolean {
  return isFullDayLike(event) && isOnDay(event, day);
}
