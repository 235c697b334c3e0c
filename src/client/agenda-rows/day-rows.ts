import { isFullDayEventOnDate, isInDayEventOnDate } from '@/client/models';
import { toUserTimezone } from '@/config/user-time';
import type { CalendarDate } from '@/foundation/dates';
import type { AgendaRow, FullDayRow, RowEvent, TimedRow } from './agenda-row';
import { buildFullDayRow, buildTimedRow, type RowUser } from './build-rows';

function getTimedEvents(events: readonly RowEvent[], day: CalendarDate, haveEnded: boolean): RowEvent[] {
  const now = toUserTimezone();
  return events
    .filter((event) => now > event.to === haveEnded && isInDayEventOnDate(event, day))
    .sort((a, b) => a.from.getTime() - b.from.getTime());
}

export function getPastRows(events: readonly RowEvent[], day: CalendarDate, user: RowUser): TimedRow[] {
  return getTimedEvents(events, day, true).map((event) => buildTimedRow(event, user));
}

/** What is running counts as upcoming. */
export function getUpcomingRows(
  events: readonly RowEvent[],
  day: CalendarDate,
  user: RowUser,
  extra?: Partial<AgendaRow>,
): TimedRow[] {
  return getTimedEvents(events, day, false).map((event) => ({ ...buildTimedRow(event, user), ...extra }));
}

/** Those that wait for an answer come first. */
export function getFullDayRows(
  events: readonly RowEvent[],
  day: CalendarDate,
  user: RowUser,
  extra?: Partial<AgendaRow>,
): FullDayRow[] {
  return events
    .filter((event) => isFullDayEventOnDate(event, day))
    .map((event) => ({ ...buildFullDayRow(event, user), ...extra }))
    .sort((a, b) => Number(b.showReactButtons) - Number(a.showReactButtons));
}
