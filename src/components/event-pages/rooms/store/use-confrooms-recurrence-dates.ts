/*
 * Works out when the chosen rooms are needed for a repeating event, and gets those dates from the
 * server. The form supplies the rule and the times, the rooms supply the limit in days. An
 * unchanged saved series is asked for by its event, a new or changed one by its rule. The answer
 * does not return directly: the fetch actions write it to the confrooms store, and the hook reads
 * it there.
 */
import { addDays, intervalToDuration, max, min } from 'date-fns';
import { isEqual } from 'es-toolkit';
import { useEffect, useReducer } from 'react';
import { isRuleFollowing } from '@/components/form-model';
import { useEventFormState } from '@/components/form-services';
import type { Interval } from '@/foundation/dates';
import { noop } from '@/foundation/functions';
import { omitTypename } from '@/foundation/plain-data';
import { useGlobalActionSubscribe, useMemoArg } from '@/foundation/state/react';
import { toRecurrenceInput } from '../../to-recurrence-input';
import { getFormInstants } from '../form-instants';
import {
  resetConfroomsRecurrenceDates,
  retryRecurrenceDates,
  setIsConfroomOverlapsLoading,
} from './confrooms-actions';
import { fetchRecurrenceDatesByEvent, fetchRecurrenceDatesByRule } from './series-dates-actions';
import { useConfroomsField } from './use-confrooms-field';

const CONFROOMS_SERIES_MAX_DAYS = 300;

/**
 * The earliest bound wins. With a limit of 30 days and a start 290 days from now, the range ends
 * 300 days from now, not 320; an earlier `until` shortens it further.
 */
export function getRecurrenceDatesEnd(daysLimit: number, start: Date, until?: Date): Date {
  return min([
    addDays(start, daysLimit),
    addDays(new Date(), CONFROOMS_SERIES_MAX_DAYS),
    ...(until ? [until] : []),
  ]);
}

/** The occurrences for which the chosen rooms must be free; null for a single event. */
export function useConfroomsRecurrenceDates(): readonly Interval[] | null {
  // The number itself means nothing: a new value only makes the effect below run again.
  const [attempt, askAgain] = useReducer((count: number) => count + 1, 0);
  useGlobalActionSubscribe(retryRecurrenceDates, { fulfilled: askAgain });
  const { mode, currentFormState: current, initialFormState: initial } = useEventFormState();
  const confrooms = Object.values(useConfroomsField('confrooms') ?? {});
  // Limits of 30 and 90 give 90. No rooms give 0, and one room without a limit makes the whole
  // result NaN; in both cases the effect clears the dates and asks for nothing.
  const daysLimit = Math.max(0, ...confrooms.map((confroom) => confroom.daysLimit ?? Number.NaN));
  const { from, to, fullDay } = current;
  const recurrence = useMemoArg(current.recurrence);
  const isChanged =
    mode === 'create' ||
    from !== initial.from ||
    to !== initial.to ||
    !isEqual(recurrence, initial.recurrence);
  const [eventUID, calendarUID] = [initial.uid, initial.calendar.uid];
  const isCountKept = mode === 'edit' && Boolean(recurrence.count) && isRuleFollowing(initial, current);
  // When set, the rule is sent with the count that remains from this occurrence on, instead of the
  // count of the whole series.
  const countedID = isCountKept ? initial.recurrenceID : null;

  // biome-ignore lint/correctness/useExhaustiveDependencies: another attempt repeats the same request
  useEffect(() => {
    const rule = toRecurrenceInput({ recurrence, from, fullDay });
    if (!daysLimit || !rule) return void resetConfroomsRecurrenceDates();
    const first = getFormInstants({ from, to, fullDay });
    // Past occurrences of an unchanged series need no room any more, so its range begins now at
    // the earliest.
    const start = isChanged ? first.from : max([first.from, new Date()]);
    // The last whole day only begins at the midnight that names it.
    const until = rule.until ? addDays(new Date(rule.until), fullDay ? 1 : 0) : undefined;
    const end = getRecurrenceDatesEnd(daysLimit, start, until);
    const range = { start: start.toISOString(), end: end.toISOString() };
    const run = isChanged
      ? fetchRecurrenceDatesByRule({
          eventDuration: intervalToDuration({ start: first.from, end: first.to }),
          params: { ...range, recurrence: omitTypename(rule) },
          countedTime: countedID
            ? { uid: eventUID, calendar: calendarUID, recurrenceID: countedID }
            : undefined,
        })
      : fetchRecurrenceDatesByEvent({ params: { ...range, eventUID, calendarUID }, fullDay, time: first });
    // The store tells of a failure.
    run.catch(noop);
    // The rooms are asked for again every few seconds, once the network is back, and before a save.
    const unsubscribe = setIsConfroomOverlapsLoading.fulfilled.subscribe(({ meta }) => {
      // The argument is true when a check of the rooms begins. Only a failed request is repeated
      // then; one that is pending or answered is left alone.
      if (meta.arg && run.state === 'rejected') askAgain();
    });
    // The store ignores an aborted request, so a late answer for old inputs cannot replace the
    // newer dates.
    return () => {
      unsubscribe();
      run.abort();
    };
  }, [daysLimit, recurrence, from, to, fullDay, isChanged, eventUID, calendarUID, countedID, attempt]);

  // Null also covers dates that have not arrived and an empty answer.
  const dates = useConfroomsField('recurrenceDates');
  return dates?.length ? dates : null;
}
