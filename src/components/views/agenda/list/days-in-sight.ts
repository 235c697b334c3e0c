import type { AgendaDayEntry } from '@/client/agenda-rows';
import type { CalendarDate } from '@/foundation/dates';

/** No row or heading is lower. */
const LOWEST_ROW_PX = 44;

/** The days before the selected one, which give it its place, and as many from there on as fill the screen. */
export function getDaysInSight(
  days: readonly AgendaDayEntry[],
  selectedDate: CalendarDate,
): readonly AgendaDayEntry[] {
  let height = 0;
  const last = days.findIndex(({ date, toDate = date, ...day }) => {
    if (toDate >= selectedDate) height += countLines(day) * LOWEST_ROW_PX;
    return height >= window.innerHeight;
  });
  return last < 0 ? days : days.slice(0, last + 1);
}

function countLines(day: Omit<AgendaDayEntry, 'date'>): number {
  const past = day.isPastEventsVisible ? day.pastEvents.length : Math.min(day.pastEvents.length, 1);
  return 1 + day.fullDayEvents.length + past + day.currentAndFutureEvents.length;
}
