import { endOfDay, startOfDay } from 'date-fns';
import { endOfDayLocal, MS_IN_DAY, startOfDayLocal, toTimestamp } from '@/foundation/dates';
import type { EventTimes } from './calendar-event';

/** Such an event stands above the grid, not in it. */
export function isFullDayLike({ from, to, fullDay }: EventTimes): boolean {
  return Boolean(fullDay) || toTimestamp(to) - toTimestamp(from) >= MS_IN_DAY;
}

export function splitFullDayEvents<E extends EventTimes>(
  events: readonly E[],
): { inDayEvents: E[]; fullDayEvents: E[] } {
  const inDayEvents: E[] = [];
  const fullDayEvents: E[] = [];
  for (const event of events) (isFullDayLike(event) ? fullDayEvents : inDayEvents).push(event);
  return { inDayEvents, fullDayEvents };
}

export function isInDayEventOnDate(event: EventTimes, day: Date): boolean {
  if (isFullDayLike(event)) return false;
  const from = toTimestamp(event.from);
  // An event without a length has nothing but its ends to touch the day with.
  if (from === toTimestamp(event.to)) return startOfDay(from).getTime() === startOfDay(day).getTime();
  return overlaps(event, startOfDay(day), endOfDay(day));
}

export function isFullDayEventOnDate(event: EventTimes, day: Date): boolean {
  if (event.fullDay) return overlaps(event, startOfDayLocal(day), endOfDayLocal(day));
  return isFullDayLike(event) && overlaps(event, startOfDay(day), endOfDay(day));
}

function overlaps({ from, to }: EventTimes, start: Date, end: Date): boolean {
  return toTimestamp(from) < end.getTime() && start.getTime() < toTimestamp(to);
}
