import { ApolloError } from '@apollo/client/core';
import { useApolloClient } from '@apollo/client/react';
import { descriptionFormat, FetchEvent } from '@/client/graphql/documents';
import { type CalendarEvent, useCalendars } from '@/client/models';
import { CalendarType } from '@/config';
import { useLatestCallback } from '@/foundation/state/react';

/** Asks the server for an event on any date, in any of the user's own calendars. Rejects when it cannot tell. */
export function useFindElsewhere(): (event: CalendarEvent) => Promise<CalendarEvent | undefined> {
  const client = useApolloClient();
  const { calendars } = useCalendars();

  async function findIn(calendarUID: string, { uid, recurrenceID }: CalendarEvent) {
    try {
      const variables = {
        eventUID: uid,
        calendarUID,
        recurrentID: recurrenceID,
        firstAttendees: 2,
        ...descriptionFormat,
      };
      const { data } = await client.query({ query: FetchEvent, variables, fetchPolicy: 'no-cache' });
      return data.event ?? undefined;
    } catch (error) {
      // The server has answered: there is no such event or calendar.
      if (error instanceof ApolloError && !error.networkError) return undefined;
      throw error;
    }
  }

  return useLatestCallback(async (event: CalendarEvent) => {
    const ownUids = calendars.filter(({ type }) => type === CalendarType.PERSONAL).map(({ uid }) => uid);
    const found = await Promise.all(
      [...new Set([event.calendar.uid, ...ownUids])].map((uid) => findIn(uid, event)),
    );
    return found.find(Boolean);
  });
}
