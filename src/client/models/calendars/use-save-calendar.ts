import type { FetchResult } from '@apollo/client/core';
import { useApolloClient } from '@apollo/client/react';
import isEqual from 'fast-deep-equal';
import { useState } from 'react';
import { onQueriesUpdated, withRequestId } from '@/client/graphql';
import { CalendarsQuery } from '@/client/graphql/documents';
import { FOUNDATION_ENABLED } from '@/config/constants';
import { sendInTurn } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { useLatestCallback } from '@/foundation/state/react';
import { changeCalendarErrors } from '../errors/calendar-errors';
import { isOfNoCalendar, NO_ACCESS } from '../errors/is-gone';
import { showRequestError } from '../errors/show-request-error';
import { fetchNewestCalendar } from './fetch-newest-calendar';
import { type EditedCalendar, planCalendarSave } from './plan-calendar-save';
import { rejectWithFailedAttendees } from './reject-with-failed-attendees';

interface CalendarSave {
  uid: string;
  oldCalendar: EditedCalendar;
  /** What earlier saves have sent that seemed to fail. They may have arrived all the same. */
  unanswered?: readonly EditedCalendar[];
  newCalendar: EditedCalendar;
  /** Under which it has been written down, if it has. */
  requestId?: string | undefined;
  /** Offline mode answers first, and the user has gone on by the time the server refuses. */
  onLateRefusal?: (error: unknown) => void;
}

export function showCalendarSaveError(
  error: unknown,
  onRetry?: () => void,
  options?: { stays: boolean },
): number {
  return showRequestError(changeCalendarErrors, error, onRetry, options);
}

/** Saves a calendar's settings together with its attendees. Gives nothing when nothing has changed. */
export function useSaveCalendar(): {
  updateCalendar: (save: CalendarSave) => Promise<FetchResult | undefined>;
  loading: boolean;
} {
  const client = useApolloClient();
  const [loading, setLoading] = useState(false);

  async function send(save: CalendarSave): Promise<FetchResult | undefined> {
    const { uid, oldCalendar, unanswered = [], newCalendar, requestId } = save;
    let stopWaiting = noop;
    const refusals: unknown[] = [];
    let onRefusal: CalendarSave['onLateRefusal'] = (error) => void refusals.push(error);
    try {
      const isListUntouched = [oldCalendar, ...unanswered].every(({ attendees }) =>
        isEqual(attendees, newCalendar.attendees),
      );
      const stored = isListUntouched ? undefined : (await fetchNewestCalendar(client, uid)).attendees;
      const plan = planCalendarSave(uid, [oldCalendar, ...unanswered], newCalendar, stored);
      if (!plan) return undefined;
      stopWaiting = onQueriesUpdated(
        ['UpdateCalendar', 'UpdateCalendarAttendees'],
        ({ reason: { response, operation } }) => {
          if (!onRefusal || response.state !== 'error') return;
          // Or offline mode would tell the same once more.
          operation.setContext({ isRefusalTold: true });
          onRefusal(response.data);
        },
        (operation) => operation.getContext().calendarSave === save,
      );
      const result = await client.mutate({
        mutation: plan.mutation,
        variables: plan.variables,
        errorPolicy: 'all',
        context: { calendarSave: save, ...(requestId && withRequestId(requestId)) },
      });
      // The calendar is saved also when its list cannot be fetched again.
      await client.query({ query: CalendarsQuery, fetchPolicy: 'network-only' }).catch(noop);
      if (!FOUNDATION_ENABLED) stopWaiting();
      await rejectWithFailedAttendees.update(plan.attendeesToAdd)(result);
      if (isOfNoCalendar(result)) throw new Error(NO_ACCESS);
      if (refusals.length > 0) throw refusals[0];
      onRefusal = save.onLateRefusal;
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
