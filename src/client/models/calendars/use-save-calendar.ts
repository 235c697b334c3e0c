import { type FetchResult, gql } from '@apollo/client/core';
import { useApolloClient } from '@apollo/client/react';
import isEqual from 'fast-deep-equal';
import { useState } from 'react';
import { onQueriesUpdated } from '@/client/graphql';
import { CalendarsQuery } from '@/client/graphql/documents';
import type { CalendarType } from '@/config';
import { FOUNDATION_ENABLED } from '@/config/constants';
import { sendInTurn } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { getMember } from '@/foundation/guards';
import { useLatestCallback } from '@/foundation/state/react';
import { useOpenCalendarEdit } from '@/ui/modals';
import { changeCalendarErrors } from '../errors/calendar-errors';
import { showRequestError } from '../errors/show-request-error';
import { fetchNewestCalendar } from './fetch-newest-calendar';
import { type EditedCalendar, planCalendarSave } from './plan-calendar-save';
import { rejectWithFailedAttendees } from './reject-with-failed-attendees';

interface CalendarSave {
  uid: string;
  type: CalendarType;
  oldCalendar: EditedCalendar;
  /** What earlier saves have sent that seemed to fail. They may have arrived all the same. */
  unanswered?: readonly EditedCalendar[];
  newCalendar: EditedCalendar;
}

export function showCalendarSaveError(
  error: unknown,
  onRetry?: () => void,
  options?: { stays: boolean },
): number {
  return showRequestError(changeCalendarErrors, error, onRetry, options);
}

/** The server does not refuse to change a calendar that is gone by now: its answer names none. */
const isOfNoCalendar = (answer: unknown) => getMember(getMember(answer, 'data'), 'updateCalendar') === null;

/** Saves a calendar's settings together with its attendees. Gives nothing when nothing has changed. */
export function useSaveCalendar(): {
  updateCalendar: (save: CalendarSave) => Promise<FetchResult | undefined>;
  loading: boolean;
} {
  const client = useApolloClient();
  const openCalendarEdit = useOpenCalendarEdit();
  const [loading, setLoading] = useState(false);

  /** Offline mode answers first, and the user has gone on by the time the server refuses: a toast has the way back. */
  function awaitLateRefusal(save: CalendarSave): () => void {
    return onQueriesUpdated(
      ['UpdateCalendar', 'UpdateCalendarAttendees'],
      ({ reason: { response } }) => {
        if (response.state !== 'error' && !isOfNoCalendar(response.data)) return;
        showCalendarSaveError(response.data, () => openCalendarEdit(save.uid, save.type));
      },
      (operation) => operation.getContext().calendarSave === save,
    );
  }

  async function send(save: CalendarSave): Promise<FetchResult | undefined> {
    const { uid, oldCalendar, unanswered = [], newCalendar } = save;
    let stopWaiting = noop;
    try {
      const isListUntouched = [oldCalendar, ...unanswered].every(({ attendees }) =>
        isEqual(attendees, newCalendar.attendees),
      );
      const stored = isListUntouched ? undefined : (await fetchNewestCalendar(client, uid)).attendees;
      const plan = planCalendarSave(uid, [oldCalendar, ...unanswered], newCalendar, stored);
      if (!plan) return undefined;
      stopWaiting = awaitLateRefusal(save);
      const result = await client.mutate({
        mutation: gql(plan.text),
        variables: plan.variables,
        errorPolicy: 'all',
        context: { calendarSave: save },
      });
      // The calendar is saved also when its list cannot be fetched again.
      await client.query({ query: CalendarsQuery, fetchPolicy: 'network-only' }).catch(noop);
      if (!FOUNDATION_ENABLED) stopWaiting();
      await rejectWithFailedAttendees.update(plan.attendeesToAdd)(result);
      if (isOfNoCalendar(result)) throw new Error('The answer names no calendar');
      return result;
    } catch (error) {
      stopWaiting();
      throw error;
    }
  }

  const updateCalendar = useLatestCallback((save: CalendarSave) => {
    setLoading(true);
    return sendInTurn(save.uid, () => send(save)).finally(() => setLoading(false));
  });
  return { updateCalendar, loading };
}
