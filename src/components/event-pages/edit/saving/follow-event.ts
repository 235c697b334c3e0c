import { differenceInCalendarDays } from 'date-fns';
import { getRefusalType } from '@/client/http';
import { type EventClient, fetchNewestEvent, isGone } from '@/client/models';
import { getLocalStart, getUsualStart, type OpenEvent } from '@/components/form-model';
import { RecurrenceRange } from '@/config';
import { ChangeOver } from '@/ui/changes';
import { searchMovedEvent } from '../search-moved-event';
import { moveByDays } from './change-series';

/**
 * Lets an event follow others who have moved or deleted it. Rejects when that is not why a change was refused, and when
 * nothing is left of what it was about.
 */
export async function followEvent(
  client: EventClient,
  openEvent: OpenEvent,
  range: RecurrenceRange | null | undefined,
  refusal: unknown,
): Promise<void> {
  if (!getRefusalType(refusal)) throw refusal;
  const { seen } = openEvent.getEdit();
  const uri = openEvent.getUri();
  const known = await fetchNewestEvent(client, uri).catch((error: unknown) => {
    if (!isGone(error)) throw error;
  });
  if (known) throw refusal;
  const found = await searchMovedEvent(client, uri);
  if (found)
    return openEvent.receive((state) => ({
      ...state,
      uid: found.uid,
      recurrenceID: found.recurrenceID ?? null,
      calendar: { ...state.calendar, uid: found.calendar },
    }));
  const { recurrenceID } = uri;
  if (!recurrenceID || range !== RecurrenceRange.FOLLOWING) throw new ChangeOver(refusal);

  // The following ones are still meant, and the next one is the first of them now.
  const { findNextTime } = await import('../find-moved-time');
  const next = await findNextTime(client, { ...uri, recurrenceID });
  if (!next) throw new ChangeOver(refusal);
  const distance = differenceInCalendarDays(getUsualStart(next, seen), getLocalStart(seen));
  openEvent.restate((state) => ({ ...state, ...moveByDays(state, distance), recurrenceID: next }));
}
