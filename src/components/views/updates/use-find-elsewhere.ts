import { ApolloError } from '@apollo/client/core';
import { useApolloClient } from '@apollo/client/react';
import { FROM_SERVER } from '@/client/graphql';
import { descriptionFormat, FetchEvent } from '@/client/graphql/documents';
import { type CalendarEvent, useCalendars } from '@/client/models';
import { CalendarType } from '@/config';
import { useLatestCallback } from '@/foundation/state/react';

const isNotFound = ({ graphQLErrors }: ApolloError) =>
  graphQLErrors.some(({ extensions }) => extensions?.type === 'not_found');

interface ElsewhereSearch {
  /** Until then the calendars to look in are not known. */
  isReady: boolean;
  /** Asks the server for an event on any date, in any of the user's own calendars. Rejects when it cannot tell. */
  findElsewhere: (event: CalendarEvent) => Promise<CalendarEvent | undefined>;
}

export function useFindElsewhere(): ElsewhereSearch {
  const client = useApolloClient();
  const { calendars, loading, error: calendarsError } = useCalendars();

  async function findIn(calendarUID: string, { uid, recurrenceID }: CalendarEvent) {
    try {
      const variables = {
        eventUID: uid,
        calendarUID,
        recurrentID: recurrenceID,
        firstAttendees: 2,
        ...descriptionFormat,
      };
      const { data } = await client.query({
        query: FetchEvent,
        variables,
        fetchPolicy: 'no-cache',
        context: FROM_SERVER,
      });
      return data.event ?? undefined;
    } catch (error) {
      // Only this tells that there is no such event or calendar. A server in trouble knows nothing of either.
      if (error instanceof ApolloError && isNotFound(error)) return undefined;
      throw error;
    }
  }

  const findElsewhere = useLatestCallback(async (event: CalendarEvent) => {
    if (calendars.length === 0 && calendarsError) throw calendarsError;
    const ownUids = calendars.filter(({ type }) => type === CalendarType.PERSONAL).map(({ uid }) => uid);
    const found = await Promise.all(
      [...new Set([event.calendar.uid, ...ownUids])].map((uid) => findIn(uid, event)),
    );
    return found.find(Boolean);
  });
  return { isReady: calendars.length > 0 || !loading, findElsewhere };
}
