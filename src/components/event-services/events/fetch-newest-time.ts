import type { EventURI } from '@/client/graphql/documents';
import { getRefusalType } from '@/client/http';
import { type CalendarEvent, type EventClient, fetchNewestEvent } from '@/client/models';
import { getAccountTimezone } from '@/config/user-time';

/** Also of a time that others have moved with its series: what is sent goes there, too. For one that is gone, the series. */
export async function fetchNewestTime(
  client: EventClient,
  uri: EventURI,
  firstAttendees?: number,
): Promise<CalendarEvent | null | undefined> {
  const ask = (recurrenceID: EventURI['recurrenceID']) =>
    fetchNewestEvent(client, { ...uri, recurrenceID }, firstAttendees);
  try {
    return await ask(uri.recurrenceID);
  } catch (error) {
    if (!uri.recurrenceID || getRefusalType(error) !== 'not_found') throw error;
    const { askForMovedTime } = await import('@/offline/backend/recurrence/find-moved-time');
    return askForMovedTime(uri.recurrenceID, getAccountTimezone(), ask);
  }
}
