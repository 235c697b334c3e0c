import { getRefusalType } from '@/client/http';
import { type EventClient, fetchNewestEvent } from '@/client/models';
import type { OpenEvent } from '@/components/form-model';
import { isObject } from '@/foundation/guards';
import { searchMovedEvent } from '../search-moved-event';

/** Refusals of changes to events that are nowhere any more. */
const lastWords = new WeakSet<object>();

export const isLastWord = (error: unknown): boolean => isObject(error) && lastWords.has(error);

/** Lets an event that no page shows follow others who have moved it. Rejects when that is not why a change was refused. */
export async function followEvent(
  client: EventClient,
  openEvent: OpenEvent,
  refusal: unknown,
): Promise<void> {
  if (getRefusalType(refusal) !== 'not_found') throw refusal;
  const { uid, calendar, recurrenceID } = openEvent.getEdit().seen;
  const uri = { uid, calendar: calendar.uid, recurrenceID };
  const known = await fetchNewestEvent(client, uri).catch((error: unknown) => {
    if (getRefusalType(error) !== 'not_found') throw error;
  });
  if (known) throw refusal;
  const found = await searchMovedEvent(client, uri);
  if (!found) {
    if (isObject(refusal)) lastWords.add(refusal);
    throw refusal;
  }
  openEvent.receive((state) => ({
    ...state,
    uid: found.uid,
    recurrenceID: found.recurrenceID ?? null,
    calendar: { ...state.calendar, uid: found.calendar },
  }));
}
