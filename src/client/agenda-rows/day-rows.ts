/*
 * Picks the events that belong to one day and turns them into agenda rows. Timed events pass
 * through one shared filter and sort, which is asked either for those that have ended or for the
 * rest; full-day events take a path of their own. The clock is read anew at each call.
 */
import { takesPartOfDay, takesWholeDay } from '@/client/models';
import { toUserTimezone } from '@/config/user-time';
import { type CalendarDate, toClockDate } from '@/foundation/dates';
import type { AgendaRow, FullDayRow, RowEvent, TimedRow } from './agenda-row';
import { buildFullDayRow, buildTimedRow, type RowUser } from './build-rows';

/**
 * An event that ends at 10:00 has not ended at 10:00 sharp, only a millisecond later.
 */
function getTimedEvents(events: readonly RowEvent[], day: CalendarDate, haveEnded: boolean): RowEvent[] {
  const now = toUserTimezone();
  const start = toClockDate(day);
  // The filter makes a new array, so the sort leaves the caller's list as it was.
  return events
    .filter((event) => now > event.to === haveEnded && takesPartOfDay(event, day))
    .sort((a, b) => {
      // What has begun on an earlier day shows only its end.
      const areRunningOn = a.from < start && b.from < start;
      // Of 22:00–02:00 and 23:00–01:00, both begun yesterday, the one that ends at 01:00 comes
      // first.
      return areRunningOn ? a.to.getTime() - b.to.getTime() : a.from.getTime() - b.from.getTime();
    });
}

export function getPastRows(events: readonly RowEvent[], day: CalendarDate, user: RowUser): TimedRow[] {
  return getTimedEvents(events, day, true).map((event) => buildTimedRow(event, user, day));
}

/** What is running counts as upcoming. */
export function getUpcomingRows(
  events: readonly RowEvent[],
  day: CalendarDate,
  user: RowUser,
  extra?: Partial<AgendaRow>,
): TimedRow[] {
  return getTimedEvents(events, day, false).map((event) => ({
    ...buildTimedRow(event, user, day),
    ...extra,
  }));
}

/** Those that wait for an answer come first. */
export function getFullDayRows(
  events: readonly RowEvent[],
  day: CalendarDate,
  user: RowUser,
  extra?: Partial<AgendaRow>,
): FullDayRow[] {
  // `extra` is merged before the sort, so its `showReactButtons` would decide the order too. Rows
  // that tie keep the order of the events.
  return events
    .filter((event) => takesWholeDay(event, day))
    .map((event) => ({ ...buildFullDayRow(event, user), ...extra }))
    .sort((a, b) => Number(b.showReactButtons) - Number(a.showReactButtons));
}
