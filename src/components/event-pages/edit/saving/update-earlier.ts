import type { ApolloClient } from '@apollo/client/core';
import { differenceInCalendarDays } from 'date-fns';
import { getRefusalType } from '@/client/http';
import { fetchSeries, toDisplayDates } from '@/client/models';
import {
  type EventFormState,
  eventToFormState,
  getLocalStart,
  OpenEvent,
  saveChanges,
} from '@/components/form-model';
import { withdrawEvent } from '@/components/services';
import { RecurrenceRange } from '@/config';
import { moveByDays } from './change-series';
import { sendUpdate } from './send-update';

interface EarlierTimes {
  form: OpenEvent;
  /** What is done to the open time, done to the first one. */
  toFirst: (state: EventFormState) => EventFormState;
}

/** By the form of the open time. They have one of their own, which knows what of a lost save may have arrived. */
const opened = new WeakMap<OpenEvent, EarlierTimes>();

async function openEarlier(
  client: ApolloClient<object>,
  seen: EventFormState,
): Promise<EarlierTimes | undefined> {
  const uri = { uid: seen.uid, calendar: seen.calendar.uid };
  const series = await fetchSeries(client, uri).catch((error: unknown) => {
    if (getRefusalType(error) !== 'not_found') throw error;
  });
  // The open time was its first one.
  if (!series) return undefined;
  const first = eventToFormState(toDisplayDates(series));
  const { until, count } = first.recurrence;
  const distance = differenceInCalendarDays(getLocalStart(first), getLocalStart(seen));
  const toFirst = (state: EventFormState): EventFormState => ({
    ...state,
    ...moveByDays(state, distance),
    recurrenceID: null,
    recurrence: { ...state.recurrence, until, count },
  });
  return { form: new OpenEvent(toFirst(seen)), toFirst };
}

/** Does the same to the times before the open one, which a save has split off with all later ones. */
export async function updateEarlier(client: ApolloClient<object>, openEvent: OpenEvent): Promise<void> {
  const { seen, shown } = openEvent.getEdit();
  // The single event that shall be left is the open one.
  if (seen.recurrence.freq !== 'never' && shown.recurrence.freq === 'never')
    return withdrawEvent(client, { uid: seen.uid, calendar: seen.calendar.uid, recurrenceID: null });
  const earlier = opened.get(openEvent) ?? (await openEarlier(client, seen));
  if (!earlier) return;
  opened.set(openEvent, earlier);
  const { form, toFirst } = earlier;
  form.change(() => toFirst(shown));
  const nothing = async () => undefined;
  await saveChanges(
    form,
    { recurrenceRange: RecurrenceRange.ALL },
    { takeNewest: nothing, send: (save) => sendUpdate(client, save), sendEarlier: nothing },
  );
}
