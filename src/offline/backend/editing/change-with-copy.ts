import { EventNotFoundError } from '../errors/not-found-errors';
import { InvalidRecurrenceIdError } from '../errors/recurrence-errors';
import type { EventRecord } from '../events/event-record';
import { isSharedCalendarEvent } from '../events/event-tests';
import type { EventUri } from '../events/event-uri';
import type { EventTransaction } from './event-transaction';

/**
 * Changes an event, and in the same way the copy that the user keeps in a calendar of their own when the event
 * lies in one that somebody shares with them.
 */
export async function changeWithCopy(
  events: EventTransaction,
  uri: EventUri,
  change: (uri: EventUri) => Promise<EventRecord>,
): Promise<EventRecord> {
  const changed = await change(uri);
  if (!isSharedCalendarEvent(changed)) return changed;

  const copy = await events.findPersonalCopy(uri);
  if (!copy) return changed;
  try {
    await change({ ...uri, calendarUID: copy.calendarID });
  } catch (error) {
    // The user may be invited to some occurrences only: a copy without this one stays as it is.
    if (!(error instanceof EventNotFoundError || error instanceof InvalidRecurrenceIdError)) throw error;
  }
  return changed;
}
