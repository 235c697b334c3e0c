import { CalendarsListQuery, type EventURI } from '@/client/graphql/documents';
import type { EventClient } from './fetch-newest-event';
import { FindMovedEvent, type FindMovedEventAnswer } from './find-in-other-calendars.generated';

/**
 * Where others may have moved an event: gives it, or at least its series, as other calendars have it. Nothing as long as it
 * is where it was.
 */
export async function findInOtherCalendars(
  client: EventClient,
  { uid, calendar, recurrenceID }: EventURI,
): Promise<FindMovedEventAnswer['eventsByURIs']> {
  const { calendars } = (await client.query({ query: CalendarsListQuery })).data;
  const uris = calendars.flatMap((listed) => {
    const series = { uid, calendar: listed.uid, recurrenceID: null };
    return recurrenceID ? [{ ...series, recurrenceID }, series] : series;
  });
  // Those that are not there are missing from the answer.
  const { data } = await client.query({
    query: FindMovedEvent,
    variables: { uris },
    fetchPolicy: 'no-cache',
  });
  const found = data.eventsByURIs;
  return found.some((event) => event.calendar.uid === calendar) ? [] : found;
}
