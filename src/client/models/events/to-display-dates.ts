import { toZonedDate } from '@/client/view-state';
import { getUserTimezone } from '@/config/user-time';
import { type DateValue, MS_IN_DAY, toTimestamp } from '@/foundation/dates';
import type { EventTimes, WithDates } from './calendar-event';

/** An event that has not changed gives the same object again, so that its card is not drawn anew. */
const displayed = new WeakMap<EventTimes, { timezone: string; event: WithDates<EventTimes> }>();

/** A timed event gets the wall clock of the user's zone; a full-day one keeps naming its dates by UTC midnights. */
export function toDisplayDates<E extends EventTimes>(event: E): WithDates<E>;
export function toDisplayDates(event: EventTimes): WithDates<EventTimes> {
  const timezone = getUserTimezone();
  const known = displayed.get(event);
  if (known?.timezone === timezone) return known.event;

  const copy = { ...event, ...(event.fullDay ? getWholeDays(event) : getZonedTimes(event)) };
  displayed.set(event, { timezone, event: copy });
  return copy;
}

function getZonedTimes({ from, to }: EventTimes): { from: Date; to: Date } {
  return { from: toZonedDate(from), to: toZonedDate(to) };
}

function getWholeDays(event: EventTimes): { from: Date; to: Date } {
  const from = getUtcMidnight(event.from);
  // Some clients end a one-day event on its own date.
  return { from: new Date(from), to: new Date(Math.max(getUtcMidnight(event.to), from + MS_IN_DAY)) };
}

function getUtcMidnight(value: DateValue): number {
  return Math.floor(toTimestamp(value) / MS_IN_DAY) * MS_IN_DAY;
}
