import { getUserTimezone } from '@/config/user-time';
import { toWholeDays } from '@/foundation/dates';
import { toZonedDate } from '@/ui/view-state';
import type { EventTimes, WithDates } from './calendar-event';

interface Displayed {
  /** What the dates were made for: the user's zone, and the device's by what its clock says at them. */
  zones: string;
  event: WithDates<EventTimes>;
}

/** An event that has not changed gives the same object again, so that its card is not drawn anew. */
const displayed = new WeakMap<EventTimes, Displayed>();

function nameZones({ from, to }: WithDates<EventTimes>): string {
  return [getUserTimezone(), from.getTimezoneOffset(), to.getTimezoneOffset()].join();
}

/** A timed event gets the wall clock of the user's zone; a full-day one keeps naming its dates by UTC midnights. */
export function toDisplayDates<E extends EventTimes>(event: E): WithDates<E>;
export function toDisplayDates(event: EventTimes): WithDates<EventTimes> {
  const known = displayed.get(event);
  if (known && known.zones === nameZones(known.event)) return known.event;

  const copy = { ...event, ...(event.fullDay ? toWholeDays(event) : getZonedTimes(event)) };
  displayed.set(event, { zones: nameZones(copy), event: copy });
  return copy;
}

function getZonedTimes({ from, to }: EventTimes): { from: Date; to: Date } {
  return { from: toZonedDate(from), to: toZonedDate(to) };
}
