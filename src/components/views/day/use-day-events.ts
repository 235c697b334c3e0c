/*
 * Loads events around a day and narrows them to the lists that the day view draws. The query
 * result passes through useListedEvents, then selectDayEvents filters it by day and hidden
 * calendars.
 */
import { useMemo } from 'react';
import { useListedEvents } from '@/client/models';
import { useEvents } from '@/components/event-services';
import { type CalendarDate, stepDays } from '@/foundation/dates';
import { useLatestCallback } from '@/foundation/state/react';
import { AppLogger } from '@/telemetry/logger';
import { useHiddenCalendarUids } from '@/ui/state';
import { getDayInterval, getMoments } from '@/ui/view-state';
import { type DayEventLists, selectDayEvents } from './select-day-events';

interface DayEvents extends DayEventLists {
  loading: boolean;
  loaded: boolean;
  /**
   * True only if nothing has been loaded, so a failed refetch leaves the events on the screen.
   */
  isFailed: boolean;
  refetch: () => void;
}

/** Fetches the days on both sides too, so that a swipe finds its events in the cache. */
export function useDayEvents(day: CalendarDate): DayEvents {
  const hiddenCalendarUids = useHiddenCalendarUids();
  // For the 10th this asks for the 9th to the 11th, while shown names the 10th alone.
  const { events, loading, loaded, error, refetch } = useEvents({
    ...getMoments({ from: stepDays(day, -1), to: stepDays(day, 1) }),
    shown: getDayInterval(day),
  });

  const shown = useListedEvents(events);
  // Recomputed only when the events, the day or the hidden calendars change.
  const lists = useMemo(
    () => selectDayEvents(shown, day, hiddenCalendarUids),
    [shown, day, hiddenCalendarUids],
  );

  return {
    ...lists,
    loading,
    loaded,
    isFailed: error !== undefined && !loaded,
    refetch: useLatestCallback(() => {
      AppLogger.get().info('[useDayEvents#refetch] refetch day view events');
      void refetch();
    }),
  };
}
