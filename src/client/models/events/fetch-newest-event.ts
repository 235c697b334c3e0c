import { FROM_SERVER, type GraphqlClient } from '@/client/graphql';
import { descriptionFormat, type EventURI, FetchEvent } from '@/client/graphql/documents';
import type { CalendarEvent } from './calendar-event';

export type EventClient = Pick<GraphqlClient, 'query'>;

/** As the server has it now, with one of its guests. */
export async function fetchNewestEvent(
  client: EventClient,
  { uid, calendar, recurrenceID = null }: EventURI,
): Promise<CalendarEvent | null> {
  const { data } = await client.query({
    query: FetchEvent,
    variables: {
      eventUID: uid,
      calendarUID: calendar,
      recurrentID: recurrenceID,
      firstAttendees: 1,
      ...descriptionFormat,
    },
    fetchPolicy: 'no-cache',
    context: FROM_SERVER,
  });
  return data.event ?? null;
}

/** The series that an occurrence belongs to. */
export const fetchSeries = (client: EventClient, { uid, calendar }: EventURI) =>
  fetchNewestEvent(client, { uid, calendar });
