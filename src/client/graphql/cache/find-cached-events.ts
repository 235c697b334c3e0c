/*
 * Collects references to the cached events that a test accepts, by letting cache.modify visit the
 * stored events entries and handing each one back as it was.
 */
import type { ApolloCache, FieldFunctionOptions, Reference } from '@apollo/client/core';
import { isEventsEntry } from './events-type-policy';

export type CachedEventTest = (event: Reference, readField: FieldFunctionOptions['readField']) => boolean;

export function findCachedEvents(cache: ApolloCache<unknown>, isMeant: CachedEventTest): Reference[] {
  const found: Reference[] = [];
  cache.modify({
    fields: {
      events(entry: unknown, { readField }) {
        if (isEventsEntry(entry)) found.push(...entry.events.filter((event) => isMeant(event, readField)));
        // Returning the same entry tells cache.modify that the field has not changed.
        return entry;
      },
    },
  });
  return found;
}
