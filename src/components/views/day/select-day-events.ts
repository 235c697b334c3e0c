/*
 * Picks one day's events out of a wider range. Hidden calendars are dropped first, then the rest
 * is split into timed and full-day events, and each group is filtered by its own date test and
 * normalized.
 */
import {
  type DisplayEvent,
  isFullDayEventOnDate,
  isInDayEventOnDate,
  normalizeEvent,
  splitFullDayEvents,
} from '@/client/models';
import type { GridEventData } from '@/components/views/grid';
import { CalendarType } from '@/config';
import type { CalendarDate } from '@/foundation/dates';

export interface DayEventLists {
  gridEvents: GridEventData[];
  fullDayEvents: GridEventData[];
}

/**
 * Orders full-day events: personal calendars first, then shared, then the rest. The sort is
 * stable, so events of equal rank keep their incoming order.
 */
function getCalendarRank({ calendar }: GridEventData): number {
  if (calendar.type === CalendarType.PERSONAL) return 0;
  return calendar.type === CalendarType.SHARED ? 1 : 2;
}

/** What a day shows of the events around it. */
export function selectDayEvents(
  events: readonly DisplayEvent[],
  day: CalendarDate,
  hiddenCalendarUids: readonly string[],
): DayEventLists {
  const shown = events.filter(({ calendar }) => !hiddenCalendarUids.includes(calendar.uid));
  const { inDayEvents, fullDayEvents } = splitFullDayEvents(shown);
  return {
    gridEvents: inDayEvents
      .filter((event) => isInDayEventOnDate(event, day))
      .map((event) => normalizeEvent(event)),
    fullDayEvents: fullDayEvents
      .filter((event) => isFullDayEventOnDate(event, day))
      .map((event) => normalizeEvent(event))
      .sort((a, b) => getCalendarRank(a) - getCalendarRank(b)),
  };
}
