import type { EventURI } from '@/client/graphql/documents';
import { getRefusalType } from '@/client/http';
import { type CalendarEvent, type EventClient, fetchNewestEvent } from '@/client/models';

/** Also of a time that others have moved with its series: what is sent goes there, too. For one that is gone, the series. */
export async function fetchNewestTime(
  client: EventClient,
  uri: EventURI,
  firstAttendees?: number,
): Promise<CalendarEvent | null | undefined> {
  const ask = (now: EventURI) => fetchNewestEvent(client, now, firstAttendees);
  const { recurrenceID } = uri;
  const event = await ask(uri).catch((error: unknown) => {
    if (!recurrenceID || getRefusalType(error) !== 'not_found') throw error;
    return null;
  });
  // The server goes by the day, on which the night before may begin by now.
  if (!recurrenceID || Date.parse(event?.recurrenceID ?? '') === Date.parse(recurrenceID)) return event;
  const { findOpenTime } = await import('@/offline/moved-events');
  const found = await findOpenTime(client, uri);
  return event && !found ? event : ask(found ?? { ...uri, recurrenceID: null });
}
