/*
 * Supplies the week with its events: the asked interval is fetched, an empty list during loading
 * is bridged with the last loaded one, and the result is sorted into lists for the grid.
 */
import { useMemo, useState } from 'react';
import { useCalendars, useListedEvents } from '@/client/models';
import { useEvents } from '@/components/event-services';
import { FETCH_ONLY_SHOWN_CALENDARS } from '@/config/constants';
import { type CalendarDate, type DayInterval, stepDays } from '@/foundation/dates';
import { useGlobalStateSelector, useLatestCallback } from '@/foundation/state/react';
import { useSkipFirstEffect } from '@/ui/screen';
import { selectUserTimezone, useHiddenCalendarUids } from '@/ui/state';
import { getMoments } from '@/ui/view-state';
import { prepareWeekEvents } from './prepare-week-events';
import { useAskedInterval } from './use-asked-interval';

/** More days than a window shows. */
const SHOWN_DAYS = 7;

export function useWeekEvents({ interval, viewDate }: { interval: DayInterval; viewDate: CalendarDate }) {
  const timezone = useGlobalStateSelector(selectUserTimezone);
  const hiddenCalendars = useHiddenCalendarUids();
  const { calendars } = useCalendars();
  const asked = useAskedInterval(interval);
  const {
    events: fetched,
    loading,
    loaded,
    cacheOnly,
    firstLoaded,
    error,
    refetch,
  } = useEvents({
    ...getMoments(asked, timezone),
    shown: getMoments({ from: viewDate, to: stepDays(viewDate, SHOWN_DAYS - 1) }, timezone),
    prefetchedIntervalDaysPadding: 0,
  });
  const refetchEvents = useLatestCallback(() => void refetch());

  // A changed calendar list or cacheOnly flag asks again, but not before the first load or while
  // cacheOnly holds.
  useSkipFirstEffect(() => {
    if (firstLoaded && !cacheOnly && !FETCH_ONLY_SHOWN_CALENDARS) refetchEvents();
  }, [calendars, cacheOnly]);

  // Each tap re-centres the strip by a few days: the cards on the screen stay while those days are fetched.
  const [lastLoaded, setLastLoaded] = useState(fetched);
  // Set during render, so the comparison is what ends the loop: a loaded list must keep its
  // identity between renders.
  if (loaded && fetched !== lastLoaded) setLastLoaded(fetched);
  // The older list steps in just when loading is under way, nothing is loaded and fetched is
  // empty. A finished but empty answer is shown as empty.
  const events = useListedEvents(loaded || !loading || fetched.length ? fetched : lastLoaded);
  const lists = useMemo(() => prepareWeekEvents({ events, hiddenCalendars }), [events, hiddenCalendars]);

  return { ...lists, loading, loaded, error, refetchEvents };
}
