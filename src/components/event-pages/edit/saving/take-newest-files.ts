import { type EventClient, fetchNewestEvent } from '@/client/models';
import type { OpenEvent } from '@/components/form-model';
import { AppLogger } from '@/telemetry/logger';

/** The files of an event travel as one list: without one that somebody has just attached, a save would take it away. */
export async function takeNewestFiles(client: EventClient, openEvent: OpenEvent): Promise<void> {
  const { uid, calendar, recurrenceID } = openEvent.getEdit().seen;
  try {
    const event = await fetchNewestEvent(client, { uid, calendar: calendar.uid, recurrenceID });
    if (event) openEvent.receive((state) => ({ ...state, attaches: event.attaches }));
  } catch (error) {
    // The save itself will tell of a network that is gone.
    AppLogger.get().warn('[takeNewestFiles] saving with the files known', { error });
  }
}
