import { getRefusalType } from '@/client/http';
import { type EventClient, fetchNewestEvent } from '@/client/models';
import type { OpenEvent } from '@/components/form-model';
import { searchMovedEvent } from '../search-moved-event';

/** Finds out what has become of an event that no page shows, and lets it follow others who have moved it. */
export async function followEvent(
  client: EventClient,
  openEvent: OpenEvent,
): Promise<'there' | 'moved' | 'gone'> {
  const { uid, calendar, recurrenceID } = openEvent.getEdit().seen;
  const uri = { uid, calendar: calendar.uid, recurrenceID };
  const known = await fetchNewestEvent(client, uri).catch((error: unknown) => {
    if (getRefusalType(error) !== 'not_found') throw error;
  });
  if (known) return 'there';
  const found = await searchMovedEvent(client, uri);
  if (!found) return 'gone';
  openEvent.receive((state) => ({
    ...state,
    uid: found.uid,
    recurrenceID: found.recurrenceID ?? null,
    calendar: { ...state.calendar, uid: found.calendar },
  }));
  return 'moved';
}
