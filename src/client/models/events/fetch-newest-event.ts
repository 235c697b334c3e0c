import { FROM_SERVER, type GraphqlClient } from '@/client/graphql';
import { descriptionFormat, type EventURI, FetchEvent } from '@/client/graphql/documents';
import { getEventTitle } from '@/ui/text';
import type { CalendarEvent } from './calendar-event';

export type EventClient = Pick<GraphqlClient, 'query'>;

/** An event with one of its guests. */
export const getNewestEventVariables = ({ uid, calendar, recurrenceID = null }: EventURI) => ({
  eventUID: uid,
  calendarUID: calendar,
  recurrentID: recurrenceID,
  firstAttendees: 1,
  ...descriptionFormat,
});

/** As the server has it now. */
export async function fetchNewestEvent(
  client: EventClient,
  uri: EventURI,
  firstAttendees = 1,
): Promise<CalendarEvent | null> {
  const { data } = await client.query({
    query: FetchEvent,
    variables: { ...getNewestEventVariables(uri), firstAttendees },
    fetchPolicy: 'no-cache',
    // An older question may hang on a connection that has died, or bring an older answer.
    context: { ...FROM_SERVER, queryDeduplication: false },
  });
  const { event } = data;
  // Called as the cache calls it.
  return event ? { ...event, title: getEventTitle(event.title) } : null;
}

/** The series that an occurrence belongs to. */
export const fetchSeries = (client: EventClient, { uid, calendar }: EventURI) =>
  fetchNewestEvent(client, { uid, calendar });
