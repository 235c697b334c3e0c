import { type Interval, MS_IN_DAY } from '@/foundation/dates';
import { type EventWithCalendar, isInInterval } from '@/offline/backend';
import type { Account } from './account';
import { toInstants } from './to-instants';

export interface EventTime extends Interval<number> {
  event: EventWithCalendar;
}

/** A person's events of an interval, with the time that they really take: whole days are those of where the person lives. */
export async function findTimes(
  { backend, timezone }: Account,
  { from, to }: Interval<number>,
  showDeclined = false,
): Promise<EventTime[]> {
  const events = await backend.eventService.findEvents({
    // No zone's midnight is further from that of Greenwich.
    interval: { from: from - MS_IN_DAY, to: to + MS_IN_DAY },
    buildVirtual: true,
    showDeclined,
  });
  return events
    .map((event) => ({ event, ...toInstants(event, timezone) }))
    .filter((time) => isInInterval(time.from, time.to, from, to));
}
