/*
 * Turns a flat list of invitations into day entries. `chooseDates` picks the dates in ascending
 * order, and each date then takes its rows out of one shared map, so what an earlier day has shown
 * is no candidate for a later one.
 */
import { type AgendaDayEntry, getFullDayRows, getUpcomingRows, type RowEvent } from '@/client/agenda-rows';
import { getEventCacheId } from '@/client/graphql';
import { getDaySpan } from '@/client/models';
import { type CalendarDate, getLocalInterval, stepDays, toCalendarDate } from '@/foundation/dates';

export interface InboxDay extends AgendaDayEntry {
  isSelectedDay: boolean;
}

interface InboxMoment {
  /** In the user's zone, as the events' dates are. */
  now: Date;
  selectedDate: CalendarDate;
  user: { email: string };
}

/** Lists each invitation once, on its first day that is not over. Without any there is today, if it is selected. */
export function arrangeInboxDays(
  events: readonly RowEvent[],
  { now, selectedDate, user }: InboxMoment,
): InboxDay[] {
  // Events with the same cache id collapse into one, and the last of them wins.
  const unplaced = new Map(events.map((event) => [getEventCacheId(event), event]));
  const days = chooseDates(events, now).map((date): InboxDay => {
    const candidates = [...unplaced.values()];
    const currentAndFutureEvents = getUpcomingRows(candidates, date, user, { showReactButtons: true });
    const fullDayEvents = getFullDayRows(candidates, date, user, { showReactButtons: true });
    const rows = [...currentAndFutureEvents, ...fullDayEvents];
    for (const { initialEvent } of rows) unplaced.delete(getEventCacheId(initialEvent));
    return {
      date,
      isEmpty: rows.length === 0,
      isSelectedDay: date === selectedDate,
      pastEvents: [],
      currentAndFutureEvents,
      fullDayEvents,
      isPastEventsVisible: false,
    };
  });
  const withRows = days.filter(({ isEmpty }) => !isEmpty);
  // If today was the only date tried and is not selected, the list is empty.
  return withRows.length > 0 ? withRows : days.filter(({ isSelectedDay }) => isSelectedDay);
}

function chooseDates(events: readonly RowEvent[], now: Date): CalendarDate[] {
  const today = toCalendarDate(now);
  // Places are day offsets from today. An event that began yesterday and still runs has -1, which
  // is raised to 0, so it stands on today.
  const places = events
    .filter((event) => getLocalInterval(event).to >= now)
    .map((event) => Math.max(getDaySpan(event, today).from, 0));
  // Without the comparison, numbers sort as text and 10 would come before 2.
  const ordered = [...new Set(places)].sort((a, b) => a - b);
  return ordered.length > 0 ? ordered.map((place) => stepDays(today, place)) : [today];
}
