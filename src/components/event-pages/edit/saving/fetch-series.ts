/*
 * Reads a series afresh for continueCount and keepSeriesStart, which compare a count or a start
 * with it.
 */
import type { GraphqlClient } from '@/client/graphql';
import { descriptionFormat, type EventURI, FetchEvent } from '@/client/graphql/documents';
import { IS_SERVER_FIRST_FLAG } from '@/client/http';
import type { CalendarEvent } from '@/client/models';

export type SeriesClient = Pick<GraphqlClient, 'query'>;

/** The series that an occurrence belongs to, as the server has it now. */
export async function fetchSeries(client: SeriesClient, uri: EventURI): Promise<CalendarEvent | null> {
  // A null recurrentID asks for the series itself, even when the uri names one occurrence, as it
  // does for both callers.
  const { data } = await client.query({
    query: FetchEvent,
    variables: {
      eventUID: uri.uid,
      calendarUID: uri.calendar,
      recurrentID: null,
      firstAttendees: 1,
      ...descriptionFormat,
    },
    fetchPolicy: 'no-cache',
    context: { [IS_SERVER_FIRST_FLAG]: true },
  });
  return data.event ?? null;
}
