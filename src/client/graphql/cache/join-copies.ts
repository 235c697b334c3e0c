import type { NormalizedCacheObject, Reference } from '@apollo/client/core';
import { toTimestamp } from '@/foundation/dates';
import { isString } from '@/foundation/guards';
import { mergeEventIntervals, type TimeInterval } from './event-intervals';
import { overlaps } from './event-overlap';
import { type EventsEntry, isEventsEntry } from './events-type-policy';

/** Everything of both; where they differ, the later one is right. */
export function joinCopies(
  earlier: NormalizedCacheObject,
  later: NormalizedCacheObject,
): NormalizedCacheObject {
  const joined = { ...earlier };
  // The later one may have asked for less of an event: the dots of the month need no title.
  for (const [id, object] of Object.entries(later)) joined[id] = { ...earlier[id], ...object };
  const [before, after] = [earlier.ROOT_QUERY?.events, later.ROOT_QUERY?.events];
  if (isEventsEntry(before) && isEventsEntry(after))
    Object.assign(joined.ROOT_QUERY ?? {}, { events: joinEvents(earlier, before, after) });
  return joined;
}

function joinEvents(earlier: NormalizedCacheObject, before: EventsEntry, after: EventsEntry): EventsEntry {
  const listed = new Set(after.events.map(({ __ref }) => __ref));
  const getTimes = ({ __ref }: Reference): TimeInterval | undefined => {
    const { from, to } = earlier[__ref] ?? {};
    return isString(from) && isString(to) ? { from: toTimestamp(from), to: toTimestamp(to) } : undefined;
  };
  // What was fetched later without the event says that it is gone.
  const isGone = (event: Reference) => {
    const times = getTimes(event);
    return !times || after.intervals.some((interval) => !interval.calendars && overlaps(times, interval));
  };
  return {
    events: [...after.events, ...before.events.filter((event) => !listed.has(event.__ref) && !isGone(event))],
    intervals: after.intervals.reduce<EventsEntry['intervals']>(mergeEventIntervals, before.intervals),
  };
}
