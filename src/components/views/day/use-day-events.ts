import { addDays } from 'date-fns';
import { useMemo } from 'react';
import { useListedEvents } from '@/client/models';
import { useHiddenCalendarUids } from '@/client/state';
import { getDayInterval } from '@/client/view-state';
import { useEvents } from '@/components/services';
import { useLatestCallback } from '@/foundation/state/react';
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
  const hiddenCalendarUids = useHiddenCalendarUids();
  const { from, to } = getDayInterval(day);
  const { events, loading, loaded, error, refetch } = useEvents({
    from: addDays(from, -1),
    to: addDays(to, 1),
  });

  const shown = useListedEvents(events);
  const lists = useMemo(
    () => selectDayEvents(shown, day, hiddenCalendarUids),
    [shown, day, hiddenCalendarUids],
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
