/*
 * Fetches the events of an interval and gives them as agenda days, with the flags that a view
 * needs for loading, failure and emptiness. Fetched events are listed, filtered by calendar and by
 * the caller's own test, and then grouped into days. The grouping runs again when the events
 * change and also as time passes, while a poll from the bridge fetches anew.
 */
import { useMemo } from 'react';
import { type DisplayEvent, useCurrentUser, useListedEvents } from '@/client/models';
import { useIsStuck } from '@/client/network';
import { getCurrentUserEmail } from '@/client/user';
import { useEvents } from '@/components/event-services';
import type { DayInterval } from '@/foundation/dates';
import { useGlobalStateSelector, useMemoArg } from '@/foundation/state/react';
import { BRIDGE_IN_EVENTS } from '@/storage/bridge';
import { useBridgeSubscription } from '@/storage/bridge/react';
import { AppLogger } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';
import { useCurrentTime } from '@/ui/screen';
import { selectUserTimezone, useHiddenCalendarUids } from '@/ui/state';
import { getMoments } from '@/ui/view-state';
import { buildDayEntries } from './build-day-entries';

export interface AgendaOptions extends DayInterval {
  /** Only their events, whether hidden or not. */
  calendars?: readonly { uid: string }[];
  skip?: boolean;
  /**
   * Best kept the same between renders: a new function filters the events and builds the days
   * again.
   */
  eventsFilterHandler?: (event: DisplayEvent) => boolean;
}

/** The days of an interval with their events. */
export function useAgenda({ from, to, calendars, skip = false, eventsFilterHandler }: AgendaOptions) {
  // Until the account has answered, the user's own face would stand among the guests.
  const email = useCurrentUser().user.email || getCurrentUserEmail();
  const timezone = useGlobalStateSelector(selectUserTimezone);
  const now = useCurrentTime();
  const hiddenUids = useHiddenCalendarUids();
  // The map makes a new array on each render, and the filter below depends on it.
  const uids = useMemoArg(calendars?.map(({ uid }) => uid));
  const interval = getMoments({ from, to }, timezone);

  const {
    events: fetched,
    loading,
    showLoading,
    loaded,
    firstLoaded,
    error,
    refetch,
  } = useEvents({
    ...interval,
    calendars: uids,
    skip,
    onCompleted: () => getVexor().send(['events', 'fetch', 'success']),
    onError: () => getVexor().send(['events', 'fetch', 'failed']),
  });
  useBridgeSubscription(BRIDGE_IN_EVENTS.Poll, () => {
    getVexor().send('refetch_events');
    AppLogger.get().info('[useAgenda#handleRefetch] refetch events', interval);
    void refetch();
  });

  const dated = useListedEvents(fetched);
  // With calendars given, the hidden ones are not consulted; an empty list of calendars therefore
  // lets no event through.
  const events = useMemo(
    () =>
      dated
        .filter(({ calendar }) => (uids ? uids.includes(calendar.uid) : !hiddenUids.includes(calendar.uid)))
        .filter((event) => eventsFilterHandler?.(event) ?? true),
    [dated, uids, hiddenUids, eventsFilterHandler],
  );

  // Two numbers stand in for the clock, so the days are not rebuilt at each tick. At midnight the
  // day of the month changes; when an event that ends at 12:00 is over, the count goes from 0 to
  // 1.
  const today = now.getDate();
  const endedCount = events.filter(({ to: end }) => end < now).length;
  // biome-ignore lint/correctness/useExhaustiveDependencies: with time, more of the events are past ones.
  const days = useMemo(
    () => buildDayEntries(events, { from, to }, email),
    [events, from, to, email, today, endedCount],
  );

  // Judged after the filters, so it is also true when all fetched events are in hidden calendars.
  const isEmpty = events.length === 0;
  // A request that hangs counts as failed as long as nothing has loaded, and it takes the loading
  // state away. Once loaded, neither an error nor a hanging request sets hasFailed.
  const isStuck = useIsStuck(loading);
  // Until the events have loaded, each day carries isUnknown, which tells a day without rows from
  // one that is really free.
  return {
    days: useMemo(() => (loaded ? days : days.map((day) => ({ ...day, isUnknown: true }))), [days, loaded]),
    events,
    isEmpty,
    loading,
    showLoading: !isStuck && (showLoading || (isEmpty && loading && !loaded)),
    loaded,
    firstLoaded,
    hasFailed: (isStuck || Boolean(error)) && !loaded,
    refetch,
  };
}
