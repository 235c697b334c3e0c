import type { ApolloError, ApolloQueryResult, WatchQueryFetchPolicy } from '@apollo/client/core';
import { useState } from 'react';
import { FetchEvents, type FetchEventsVariables } from '@/client/graphql/documents';
import {
  type CalendarEvent,
  getEventsVariables,
  useDeleteCalendarMutation,
  useModelMutationActivity,
  useQueryOutcome,
  useQueryRefresh,
  useVisibleCalendars,
} from '@/client/models';
import { EVENTS_POLL_INTERVAL, FETCH_ONLY_SHOWN_CALENDARS, MAX_FIRST_EVENTS } from '@/config/constants';
import type { Interval } from '@/foundation/dates';
import { isAbortError, toError } from '@/foundation/errors';
import { coreLoggerDispatchAPIError } from '@/foundation/page';
import { useLatestCallback, useMemoArg } from '@/foundation/state/react';
import { getVexor } from '@/telemetry/radar';
import { NOTIFY_COMMON_TEXTS, NOTIFY_ERROR_TEST_IDS, notifyStack } from '@/ui/toasts';
import { type EventsDocument, useEventsQuery } from './use-events-query';
import { useFirstLoadedFlag } from './use-first-loaded-flag';
import { type ListedEvent, useSteadyEvents } from './use-steady-events';

export interface EventsOptions<E = CalendarEvent> {
  from: Date;
  to: Date;
  /** What of it is on the screen; the rest is fetched for a swipe. All of it by default. */
  shown?: Interval;
  /** Uids; an empty list asks for nothing. */
  calendars?: readonly string[];
  first?: number;
  firstAttendees?: number;
  skip?: boolean;
  pollInterval?: number;
  fetchPolicy?: WatchQueryFetchPolicy;
  /** Has no effect: a view that wants the days around its own asks for them. */
  prefetchedIntervalDaysPadding?: number;
  onCompleted?(data: { events: E[] }): void;
  onError?(error: Error): void;
}

export interface EventsResult<E = CalendarEvent> {
  events: E[];
  /**
   * There is an answer for all that is shown, if only the cache's. Without it `events` may be a part of them, and a
   * day without any is not a free one.
   */
  loaded: boolean;
  loading: boolean;
  /** A calendar is being deleted. */
  cacheOnly: boolean;
  firstLoaded: boolean;
  error: ApolloError | undefined;
  /** Never rejects: gives nothing after a failure. */
  refetch: (options?: {
    variables?: Partial<FetchEventsVariables>;
  }) => Promise<ApolloQueryResult<{ events: E[] }> | undefined>;
  isEventsFetchedInitially: boolean;
  /** There is nothing to show yet. */
  showLoading: boolean;
}

/** The events of an interval, kept fresh for as long as the screen shows them. */
export function useEvents(options: EventsOptions): EventsResult;
export function useEvents<E extends ListedEvent>(
  options: EventsOptions<E> & { query: EventsDocument<E> },
): EventsResult<E>;
export function useEvents(
  options: EventsOptions<ListedEvent> & { query?: EventsDocument<ListedEvent> },
): EventsResult<ListedEvent> {
  const { skip = false, pollInterval = EVENTS_POLL_INTERVAL, fetchPolicy = 'cache-and-network' } = options;
  const visible = useVisibleCalendars();
  const shownUids = FETCH_ONLY_SHOWN_CALENDARS ? visible.calendars.map(({ uid }) => uid) : undefined;
  const { calendars = shownUids } = options;
  // The deletion has taken its events out of the cache; the server would bring them back until it is through.
  const { loading: cacheOnly } = useModelMutationActivity(useDeleteCalendarMutation);
  const isWaiting = skip || (FETCH_ONLY_SHOWN_CALENDARS && visible.loading);
  const { query, events, isKnown, error, isSkipped, ...state } = useEventsQuery(
    options.query ?? FetchEvents,
    {
      variables: useMemoArg(getEventsVariables({ ...options, calendars })),
      shown: useMemoArg(getEventsVariables({ ...options, ...options.shown, calendars })),
      fetchPolicy: cacheOnly ? 'cache-only' : fetchPolicy,
      skip: isWaiting,
    },
  );

  const [isEventsFetchedInitially, setIsEventsFetchedInitially] = useState(false);
  const { firstLoaded, updateFirstLoadedOnCompleted, updateFirstLoadedOnSkipped } = useFirstLoadedFlag();
  updateFirstLoadedOnSkipped({
    loadingCalendars: visible.loading,
    loadingEvent: state.loading,
    skipEvents: isSkipped,
  });
  const onCompleted = useLatestCallback((data: { events: ListedEvent[] }) => options.onCompleted?.(data));
  const onError = useLatestCallback((failure: Error) => options.onError?.(failure));
  useQueryOutcome(query, {
    onCompleted(data) {
      updateFirstLoadedOnCompleted();
      onCompleted(data);
      warnOfCutAnswer(data.events.length);
      setIsEventsFetchedInitially(true);
    },
    onError,
  });

  const refetch: EventsResult<ListedEvent>['refetch'] = useLatestCallback(async (more = {}) => {
    try {
      // Only the query's own refetch takes its error away. The other would end, if it fails, with the part that shows.
      const isOwn = (error || !isKnown) && !more.variables;
      const answer = await (isOwn ? query.refetch() : query.fetchMore(more));
      onCompleted(answer.data);
      return answer;
    } catch (failure) {
      // The screen has been left.
      if (isAbortError(failure)) return undefined;
      onError(toError(failure));
      coreLoggerDispatchAPIError('fetch-events', failure);
      return undefined;
    }
  });
  useQueryRefresh({
    pollIntervalMs: skip || cacheOnly ? 0 : pollInterval,
    startPolling: query.startPolling,
    stopPolling: query.stopPolling,
    onShown: () => {
      if (!isSkipped && !cacheOnly) void refetch();
    },
    onAsked: () => void refetch(),
  });

  const loading = state.loading || visible.loading;
  return {
    events: useSteadyEvents(events),
    loaded: isKnown,
    loading,
    cacheOnly,
    firstLoaded,
    error,
    refetch,
    isEventsFetchedInitially,
    // No calendars, nothing to wait for.
    showLoading: isSkipped ? isWaiting : loading && !events,
  };
}

function warnOfCutAnswer(eventsCount: number): void {
  if (!MAX_FIRST_EVENTS || eventsCount < MAX_FIRST_EVENTS) return;
  notifyStack.showError({
    error: NOTIFY_COMMON_TEXTS.TooManyEvents,
    testId: NOTIFY_ERROR_TEST_IDS.TooManyEvents,
    withButton: false,
  });
  getVexor().send('too_many_events_error');
}
