/*
 * Narrows the base list to the calendars whose events are shown: accepted, not hidden, within the
 * embedding page's filter, and those of tasks only if these are enabled. An empty embedded filter
 * lets all through.
 */
import { useMemo } from 'react';
import { CalendarType } from '@/config';
import { CALENDAR_TASKS_ENABLED } from '@/config/constants';
import { useHiddenCalendarUids } from '@/ui/state';
import type { ListedCalendar } from './calendar';
import { getAcceptedCalendars } from './calendar-rules';
import { useCalendars } from './use-calendars';
import { useEmbeddedFilter } from './use-embedded-filter';

interface VisibleCalendars {
  /** Those whose events the views show. */
  calendars: ListedCalendar[];
  /**
   * The base list as it came, with hidden and unaccepted ones too.
   */
  allCalendars: ListedCalendar[];
  loading: boolean;
}

export function useVisibleCalendars(): VisibleCalendars {
  const { calendars: allCalendars, loading } = useCalendars();
  const hiddenUids = useHiddenCalendarUids();
  const embeddedUids = useEmbeddedFilter();
  const calendars = useMemo(
    () =>
      getAcceptedCalendars(allCalendars).filter(
        ({ uid, type }) =>
          !hiddenUids.includes(uid) &&
          (embeddedUids.length === 0 || embeddedUids.includes(uid)) &&
          (CALENDAR_TASKS_ENABLED || type !== CalendarType.TASKS),
      ),
    [allCalendars, hiddenUids, embeddedUids],
  );
  return { calendars, allCalendars, loading };
}
