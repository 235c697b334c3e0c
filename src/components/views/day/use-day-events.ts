import { addDays } from 'date-fns';
import { useMemo } from 'react';
import { selectUserTimezone, useHiddenCalendarUids } from '@/client/state';
import { getDayInterval } from '@/client/view-state';
import { useEvents } from '@/components/services';
import { useGlobalStateSelector, useLatestCallback } from '@/foundation/state/react';
import { AppLogger } from '@/telemetry/logger';
import { type DayEventLists, selectDayEvents } from './select-day-events';

interface DayEvents extends DayEventLists {
  loading: boolean;
  loaded: boolean;
  isFailed: boolean;
  refetch: () => void;
}

/** Fetches the days on both sides too, so that a swipe finds its events in the cache. */
export function useDayEvents(day: Date): DayEvents {
  const timezone = useGlobalStateSelector(selectUserTimezone);
  const hiddenCalendarUids = useHiddenCalendarUids();
  const { from, to } = getDayInterval(day);
  const { events, loading, loaded, error, refetch } = useEvents({
    from: addDays(from, -1),
    to: addDays(to, 1),
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: the same events have other times in another zone.
  const lists = useMemo(
    () => selectDayEvents(events, day, hiddenCalendarUids),
    [events, day, hiddenCalendarUids, timezone],
  );

  return {
    ...lists,
    loading,
    loaded,
    isFailed: error !== undefined,
    refetch: useLatestCallback(() => {
      AppLogger.get().info('[useDayEvents#refetch] refetch day view events');
      void refetch();
    }),
  };
}
