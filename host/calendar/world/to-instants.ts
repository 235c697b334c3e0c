import type { Interval } from '@/foundation/dates';
import { type EventRecord, fromWallClock } from '@/offline/backend';

/** A day is kept as midnight in Greenwich, and takes the time between the midnights of the zone. */
export function toInstants(
  { from, to, fullDay }: Pick<EventRecord, 'from' | 'to' | 'fullDay'>,
  timezone: string,
): Interval<number> {
  const toInstant = (time: string) =>
    fullDay ? fromWallClock(Date.parse(time), timezone) : Date.parse(time);
  return { from: toInstant(from), to: toInstant(to) };
}
