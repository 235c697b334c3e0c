import { useDeferredValue, useEffect, useMemo, useState } from 'react';
import { FetchEventsLite } from '@/client/graphql/documents';
import { selectUserTimezone, useHiddenCalendarUids } from '@/client/state';
import { toUserZoneIfEnabled } from '@/client/view-state';
import { useEvents } from '@/components/services';
import { CalendarType } from '@/config';
import { HIDE_POINTS_IN_DATE_PICKER_IN_TOUCH } from '@/config/constants';
import type { Interval } from '@/foundation/dates';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { locationService } from '@/navigation';
import { buildDayCalendars, type DayCalendars, type DotCalendar } from './build-day-calendars';
import { isRangeFresh, markRangeLoaded } from './loaded-ranges';

const NO_DOTS: DayCalendars = new Map();

export function useDayCalendarDots(options: Interval & { skip: boolean }): DayCalendars {
  const skip = options.skip || HIDE_POINTS_IN_DATE_PICKER_IN_TOUCH;
  const [from, to] = [options.from.getTime(), options.to.getTime()];
  const timezone = useGlobalStateSelector(selectUserTimezone);
  const hiddenUids = useHiddenCalendarUids();
  const isMailEventsPage = Boolean(locationService.isTouchMlEventsPage(locationService.pathname));
  const isFresh = isRangeFresh({ from, to });
  // The view under the strip asks first, and so has its answer first.
  const isWaiting = useDeferredValue(false, !isFresh);

  const { events, loaded, loading } = useEvents({
    query: FetchEventsLite,
    from: toUserZoneIfEnabled(options.from, timezone),
    to: toUserZoneIfEnabled(options.to, timezone),
    fetchPolicy: isFresh ? 'cache-only' : 'network-only',
    skip: skip || isWaiting,
  });
  useEffect(() => {
    if (!isFresh && loaded && !loading) markRangeLoaded({ from, to });
  }, [isFresh, loaded, loading, from, to]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: an event's days depend on the user's zone.
  const dots = useMemo(() => {
    const isShown = ({ uid, type }: DotCalendar) =>
      !hiddenUids.includes(uid) && (!isMailEventsPage || type === CalendarType.ML);
    return loaded
      ? buildDayCalendars(events, { from: new Date(from), to: new Date(to) }, isShown)
      : undefined;
  }, [events, loaded, from, to, hiddenUids, isMailEventsPage, timezone]);

  // The week keeps its dots while the month around it loads.
  const [lastDots, setLastDots] = useState(NO_DOTS);
  if (dots && dots !== lastDots) setLastDots(dots);
  return skip ? NO_DOTS : (dots ?? lastDots);
}
