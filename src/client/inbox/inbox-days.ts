import { compareAsc, isSameDay, max } from 'date-fns';
import { uniqWith } from 'es-toolkit';
import { type AgendaDayEntry, getFullDayRows, getUpcomingRows, type RowEvent } from '@/client/agenda-rows';
import { getEventCacheId } from '@/client/graphql';
import { getLocalInterval } from '@/foundation/dates';

export interface InboxDay extends AgendaDayEntry {
  isSelectedDay: boolean;
}

interface InboxMoment {
  /** In the user's zone, as the events' dates are. */
  now: Date;
  selectedDate: Date;
  user: { email: string };
}

/** Lists each invitation once, on its first day that is not over. Without any there is today, if it is selected. */
export function arrangeInboxDays(
  events: readonly RowEvent[],
  { now, selectedDate, user }: InboxMoment,
): InboxDay[] {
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
      isSelectedDay: isSameDay(date, selectedDate),
      pastEvents: [],
      currentAndFutureEvents,
      fullDayEvents,
      isPastEventsVisible: false,
    };
  });
  const withRows = days.filter(({ isEmpty }) => !isEmpty);
  return withRows.length > 0 ? withRows : days.filter(({ isSelectedDay }) => isSelectedDay);
}

function chooseDates(events: readonly RowEvent[], now: Date): Date[] {
  const starts = events.map(getLocalInterval).flatMap(({ from, to }) => (to < now ? [] : max([from, now])));
  return starts.length > 0 ? uniqWith(starts, isSameDay).sort(compareAsc) : [now];
}
