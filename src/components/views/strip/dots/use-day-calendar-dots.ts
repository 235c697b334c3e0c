import { useDeferredValue, useEffect, useMemo, useState } from 'react';
import { FetchEventsLite } from '@/client/graphql/documents';
import { onReconnect } from '@/client/network';
import { useEvents } from '@/components/event-services';
import { CalendarType } from '@/config';
import { HIDE_POINTS_IN_DATE_PICKER_IN_TOUCH } from '@/config/constants';
import type { DayInterval } from '@/foundation/dates';
import { listen } from '@/foundation/functions';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { locationService } from '@/navigation';
import { BRIDGE_IN_EVENTS } from '@/storage/bridge';
import { useBridgeSubscription } from '@/storage/bridge/react';
import { selectUserTimezone, useHiddenCalendarUids } from '@/ui/state';
import { getMoments } from '@/ui/view-state';
import { buildDayCalendars, type DayCalendars, type DotCalendar } from './build-day-calendars';
import { createLoadedRanges } from './loaded-ranges';

const NO_DOTS: DayCalendars = new Map();

export function useDayCalendarDots({ from, to, ...options }: DayInterval & { skip: boolean }): DayCalendars {
  const skip = options.skip || HIDE_POINTS_IN_DATE_PICKER_IN_TOUCH;
  const timezone = useGlobalStateSelector(selectUserTimezone);
  const hiddenUids = useHiddenCalendarUids();
  const isMailEventsPage = Boolean(locationService.isTouchMlEventsPage(locationService.pathname));
  // The strip's own: whoever comes back to it may have made a series meanwhile, whose days nobody has asked for yet.
  const [loadedRanges] = useState(createLoadedRanges);
  const isFresh = loadedRanges.isFresh({ from, to });
  // The view under the strip asks first, and so has its answer first.
  const isWaiting = useDeferredValue(false, !isFresh);

  const { events, loaded, loading, refetch } = useEvents({
    query: FetchEventsLite,
    ...getMoments({ from, to }, timezone),
    fetchPolicy: isFresh ? 'cache-only' : 'cache-and-network',
    skip: skip || isWaiting,
  });
  useEffect(() => {
    if (!isFresh && loaded && !loading) loadedRanges.markLoaded({ from, to });
  }, [isFresh, loaded, loading, loadedRanges, from, to]);
  // The form may have been a web view of its own.
  useEffect(() => listen(document, 'visibilitychange', loadedRanges.forget), [loadedRanges]);
  // Without a network the device has answered, which may know a part.
  useEffect(() => onReconnect(loadedRanges.forget), [loadedRanges]);
  useBridgeSubscription(BRIDGE_IN_EVENTS.Poll, () => {
    loadedRanges.forget();
    if (!skip) void refetch();
  });

  // Also of a part: without a network there may be no more, and a day without a dot passes for a free one.
  // biome-ignore lint/correctness/useExhaustiveDependencies: an event's days depend on the user's zone.
  const dots = useMemo(() => {
    const isShown = ({ uid, type }: DotCalendar) =>
      !hiddenUids.includes(uid) && (!isMailEventsPage || type === CalendarType.ML);
    return buildDayCalendars(events, { from, to }, isShown);
  }, [events, from, to, hiddenUids, isMailEventsPage, timezone]);
  return skip ? NO_DOTS : dots;
}
