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
  try {
    return await ask(uri);
  } catch (error) {
    if (!uri.recurrenceID || getRefusalType(error) !== 'not_found') throw error;
    const { findMovedTime } = await import('@/offline/moved-events');
    return ask((await findMovedTime(client, uri)) ?? { ...uri, recurrenceID: null });
  }
}
