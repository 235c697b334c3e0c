import type { NormalizedCacheObject, StoreValue } from '@apollo/client/core';
import { isReference } from '@apollo/client/core';
import { toTimestamp } from '@/foundation/dates';
import { isString } from '@/foundation/guards';
import { isValidInterval, type TimeInterval } from './event-intervals';
import { overlaps } from './event-overlap';
import { type EventField, isEventsEntry } from './events-type-policy';
import type { PersistenceWindow } from './persistence-window';

const ROOT = 'ROOT_QUERY';

/** Leaves out of the cache's text the events that the next start does not need. */
export async function mapCacheForPersistence(text: string, window: PersistenceWindow): Promise<string> {
  const cache: NormalizedCacheObject = JSON.parse(text);
  const kept = Object.entries(cache).filter(([, entity]) => !entity || isKept(entity, window));
  return JSON.stringify(pruneCacheForPersistence(Object.fromEntries(kept), window));
}

function isKept(
  { __typename, from, to, fullDay }: { [Field in EventField | '__typename']?: StoreValue },
  { days, times }: PersistenceWindow,
): boolean {
  if (__typename !== 'Event' || !isString(from) || !isString(to)) return true;
  const interval = { from: toTimestamp(from), to: toTimestamp(to) };
  return isValidInterval(interval) && overlaps(interval, fullDay === true ? days : times);
}

/** Takes out what leads to events that are gone, and what is said to be fetched of other times. */
function pruneCacheForPersistence(
  cache: NormalizedCacheObject,
  { times }: PersistenceWindow,
): NormalizedCacheObject {
  const root = cache[ROOT];
  if (!root) return cache;
  const fields = Object.entries(root).flatMap(([name, value]) => {
    const pruned = pruneField(name, value, cache, times);
    return pruned === undefined ? [] : [[name, pruned]];
  });
  return { ...cache, [ROOT]: Object.fromEntries(fields) };
}

function pruneField(
  name: string,
  value: StoreValue | undefined,
  cache: NormalizedCacheObject,
  window: TimeInterval,
): unknown {
  if (name.startsWith('event') && isReference(value)) return value.__ref in cache ? value : undefined;
  if (!name.startsWith('events') || !isEventsEntry(value)) return value;
  const intervals = value.intervals
    .map((interval) => ({
      ...interval,
      from: Math.max(interval.from, window.from),
      to: Math.min(interval.to, window.to),
    }))
    .filter(isValidInterval);
  // Nothing that was fetched in full is of these times. Without any such interval the events stand for themselves.
  if (value.intervals.length && !intervals.length) return undefined;
  return { events: value.events.filter(({ __ref }) => __ref in cache), intervals };
}
