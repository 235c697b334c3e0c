import type { ApolloClient } from '@apollo/client/core';
import type { EventFormState } from '@/components/form-model';
import { updateEvent } from '@/components/services';
import { RecurrenceRange } from '@/config';
import { getUserTimezone } from '@/config/user-time';
import { continueCount } from './continue-count';
import { moveSeriesStart } from './move-series-start';
import { prepareUpdate } from './prepare-update';

export interface Save {
  /** The event as the person saw it before they changed it. */
  base: EventFormState;
  /** What they made of it. */
  edited: EventFormState;
  /** What they answered to the question about the range; absent when nobody asked. */
  recurrenceRange?: RecurrenceRange | null;
  /** A UUID, chosen before the first attempt and kept for every other one at the same save. */
  saveId: string;
  /** Fetches the views' events again even when there is nothing to send. */
  refetchAnyway?: boolean;
}

/**
 * Saves what a person made of an event; rejects with what the server or the network said. Gives the event as it is
 * called from now on: after a change of "this and the following" it belongs to another series. That is the base of the
 * next save.
 */
export async function sendUpdate(
  client: ApolloClient<object>,
  { base, edited, recurrenceRange, saveId, refetchAnyway }: Save,
): Promise<EventFormState> {
  const { event, updatedFields } = prepareUpdate(base, edited);
  // The account's zone may not have come yet.
  const timezone = getUserTimezone() || new Intl.DateTimeFormat().resolvedOptions().timeZone;
  const moved = await moveSeriesStart(client, { ...event, recurrenceRange }, timezone);
  const input = await continueCount(client, { event: moved, updatedFields }, timezone);
  await updateEvent(client, { ...input, updatedFields, refetchAnyway, saveId });
  const isSplit = Boolean(base.recurrenceID) && recurrenceRange === RecurrenceRange.FOLLOWING;
  return isSplit ? { ...edited, uid: saveId } : edited;
}
