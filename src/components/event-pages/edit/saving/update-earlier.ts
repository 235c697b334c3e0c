import type { ApolloClient } from '@apollo/client/core';
import { differenceInCalendarDays } from 'date-fns';
import { getRefusalType } from '@/client/http';
import { fetchSeries, toDisplayDates } from '@/client/models';
import {
  type EventFormState,
  type EventSave,
  eventToFormState,
  getLocalStart,
} from '@/components/form-model';
import { withdrawEvent } from '@/components/services';
import { createUuid } from '@/foundation/ids';
import { moveByDays } from './change-series';
import { sendUpdate } from './send-update';

/** Does the same to the times before the open one, which a save has split off with all later ones. */
export async function updateEarlier(client: ApolloClient<object>, save: EventSave): Promise<void> {
  const { seen, shown } = save;
  const uri = { uid: seen.uid, calendar: seen.calendar.uid, recurrenceID: null };
  // The single event that shall be left is the open one.
  if (seen.recurrence.freq !== 'never' && shown.recurrence.freq === 'never')
    return withdrawEvent(client, uri);
  const series = await fetchSeries(client, uri).catch((error: unknown) => {
    if (getRefusalType(error) !== 'not_found') throw error;
  });
  // The open time was its first one.
  if (!series) return;
  const first = eventToFormState(toDisplayDates(series));
  const { until, count } = first.recurrence;
  const distance = differenceInCalendarDays(getLocalStart(first), getLocalStart(seen));
  const toFirst = (state: EventFormState): EventFormState => ({
    ...state,
    ...moveByDays(state, distance),
    recurrenceID: null,
    recurrence: { ...state.recurrence, until, count },
  });
  await sendUpdate(client, { ...save, seen: toFirst(seen), shown: toFirst(shown), saveId: createUuid() });
}
