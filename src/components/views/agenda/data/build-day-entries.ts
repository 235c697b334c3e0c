/*
 * Turns a flat list of events into the entries of the agenda. Each day asks for its past, coming
 * and all-day rows separately, so an event over several days can appear under each of them.
 */
import {
  type AgendaDayEntry,
  getFullDayRows,
  getPastRows,
  getUpcomingRows,
  type RowEvent,
} from '@/client/agenda-rows';
import { getToday } from '@/config/user-time';
import { type DayInterval, listDays } from '@/foundation/dates';

/** One entry for each day of the interval; days without events that follow one another share one. */
export function buildDayEntries(
  events: readonly RowEvent[],
  interval: DayInterval,
  email: string,
): AgendaDayEntry[] {
  const user = { email };
  // False for the whole interval when it starts today.
  const isPastEventsVisible = interval.from !== getToday();
  const entries: AgendaDayEntry[] = [];

  for (const date of listDays(interval)) {
    const rows = {
      pastEvents: getPastRows(events, date, user),
      currentAndFutureEvents: getUpcomingRows(events, date, user),
      fullDayEvents: getFullDayRows(events, date, user),
    };
    const isEmpty = Object.values(rows).every((list) => list.length === 0);
    const previous = entries[entries.length - 1];
    // The earlier entry is extended in place: free days 15, 16 and 17 become one entry with date
    // 15 and toDate 17. An event in between starts a new run.
    if (isEmpty && previous?.isEmpty) Object.assign(previous, { toDate: date, isPastEventsVisible: false });
    else entries.push({ date, isEmpty, isPastEventsVisible, ...rows });
  }
  return entries;
}
