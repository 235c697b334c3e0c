import { gql } from '@apollo/client/core';
import { useApolloClient } from '@apollo/client/react';
import type { EventURI, FetchEventsVariables } from '@/client/graphql/documents';
import { type CalendarEvent, fetchNewestEvent, isGone, useCalendars } from '@/client/models';
import { CalendarType } from '@/config';
import { toTimestamp } from '@/foundation/dates';
import { useLatestCallback } from '@/foundation/state/react';

/**
 * Asks the server for an event on any date, in any of the user's own calendars, and for a time of a series also where others
 * have moved it with the series, or with those that follow. Rejects when it cannot tell.
 */
type FindElsewhere = (
  event: CalendarEvent,
  oldEvents: readonly CalendarEvent[],
) => Promise<CalendarEvent | undefined>;

export interface ElsewhereSearch {
  /** Until then the calendars to look in are not known. */
  isReady: boolean;
  findElsewhere: FindElsewhere;
  /** The cache keeps events that have left its lists. */
  readLastShown: (event: CalendarEvent) => CalendarEvent;
}

/** No more than any list asks for. */
const LAST_SHOWN = gql`
  fragment LastShownEvent on Event {
    title
    from
    to
    fullDay
    status
  }
`;

const findOnDays = (events: readonly CalendarEvent[], { from, to, calendars }: FetchEventsVariables) =>
  events.filter(
    (event) =>
      calendars?.includes(event.calendar.uid) &&
      toTimestamp(event.from) < toTimestamp(to) &&
      toTimestamp(from) < toTimestamp(event.to),
  );

export function useFindElsewhere(): ElsewhereSearch {
  const client = useApolloClient();
  const { calendars, loading, error: calendarsError } = useCalendars();

  async function ask(uri: EventURI): Promise<CalendarEvent | undefined> {
    try {
      return (await fetchNewestEvent(client, uri, 2)) ?? undefined;
    } catch (error) {
      // Only this tells that there is no such event or calendar. A server in trouble knows nothing of either.
      if (isGone(error)) return undefined;
      throw error;
    }
  }

  const findElsewhere = useLatestCallback(async (...[event, oldEvents]: Parameters<FindElsewhere>) => {
    if (calendars.length === 0 && calendarsError) throw calendarsError;
    const ownUids = calendars.filter(({ type }) => type === CalendarType.PERSONAL).map(({ uid }) => uid);
    const { uid, recurrenceID } = event;
    const uris = [...new Set([event.calendar.uid, ...ownUids])].map((calendar) => ({
      uid,
      calendar,
      recurrenceID,
    }));
    const found = (await Promise.all(uris.map(ask))).find(Boolean);
    if (found || !recurrenceID) return found;

    const { findMovedTime } = await import('@/offline/moved-events');
    const readEvents = async (days: FetchEventsVariables) => findOnDays(oldEvents, days);
    const moved = await Promise.all(uris.map((uri) => findMovedTime(client, uri, { readEvents })));
    const [now] = moved.filter((uri) => uri !== undefined);
    return now && ask(now);
  });
  const readLastShown = useLatestCallback((event: CalendarEvent) => ({
    ...event,
    ...client.readFragment<Partial<CalendarEvent>>({
      id: client.cache.identify(event),
      fragment: LAST_SHOWN,
    }),
  }));
  return { isReady: calendars.length > 0 || !loading, findElsewhere, readLastShown };
}
