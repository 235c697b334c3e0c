import type { ApolloCache, NormalizedCacheObject, Reference } from '@apollo/client/core';
import { uniqBy } from 'es-toolkit';
import type { EventURI } from '../documents';
import { isEventsEntry } from './events-type-policy';

/**
 * For an event, or a series with all its times, that is in another calendar now, which is part of its name. The views would
 * show and open the former copy until they have fetched theirs again.
 */
export function moveCachedEvents(
  cache: ApolloCache<unknown>,
  { uid, calendar }: EventURI,
  newCalendar: string,
): void {
  const stored = cache.extract() as NormalizedCacheObject;
  cache.modify({
    fields: {
      events(entry: unknown, { readField, toReference }) {
        if (!isEventsEntry(entry)) return entry;
        const target = toReference({ __typename: 'Calendar', uid: newCalendar }, true);
        const move = (event: Reference) => {
          const isMeant =
            readField('uid', event) === uid &&
            readField('uid', readField<Reference>('calendar', event)) === calendar;
          return (isMeant && toReference({ ...stored[event.__ref], calendar: target }, true)) || event;
        };
        return { ...entry, events: uniqBy(entry.events.map(move), ({ __ref }) => __ref) };
      },
    },
  });
}
