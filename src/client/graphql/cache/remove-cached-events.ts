import type { ApolloCache } from '@apollo/client/core';
import { isEventsEntry } from './events-type-policy';
import type { CachedEventTest } from './find-cached-events';

/**
 * For changes that screens show before the server has answered. Writing a shortened list instead would pass for an
 * answer: whatever else the cache knows of that time would go.
 */
export function removeCachedEvents(cache: ApolloCache<unknown>, isRemoved: CachedEventTest): void {
  cache.modify({
    fields: {
      events: (entry: unknown, { readField }) =>
        isEventsEntry(entry)
          ? { ...entry, events: entry.events.filter((event) => !isRemoved(event, readField)) }
          : entry,
    },
  });
}
