import { getDaySpan, type LiteEvent, toDisplayDates } from '@/client/models';
import { type CalendarDate, type DayInterval, listDays } from '@/foundation/dates';

export type DotCalendar = Pick<LiteEvent['calendar'], 'uid' | 'color' | 'type'>;

export type DotEvent = Pick<LiteEvent, 'from' | 'to' | 'fullDay' | 'isDeleted'> & { calendar: DotCalendar };

/** One calendar for each colour that has events on the day. */
export type DayCalendars = ReadonlyMap<CalendarDate, readonly DotCalendar[]>;

export function buildDayCalendars(
  events: readonly DotEvent[],
  range: DayInterval,
  isShown: (calendar: DotCalendar) => boolean,
): DayCalendars {
  const colorsByDay = new Map<CalendarDate, Map<string, DotCalendar>>();
  for (const event of events) {
    // Before the colours are merged, or a hidden calendar would stand for a shown one of its colour.
    if (event.isDeleted || !isShown(event.calendar)) continue;
    for (const day of getTouchedDays(event, range)) {
      const colors = colorsByDay.get(day) ?? new Map<string, DotCalendar>();
      colorsByDay.set(day, colors.set(event.calendar.color ?? '', event.calendar));
    }
  }
  const sortByColor = (colors: Map<string, DotCalendar>) =>
    [...colors].sort(([a], [b]) => a.localeCompare(b)).map(([, calendar]) => calendar);
  return new Map([...colorsByDay].map(([day, colors]) => [day, sortByColor(colors)]));
}

function getTouchedDays(event: DotEvent, range: DayInterval): CalendarDate[] {
  const { from, to } = getDaySpan(toDisplayDates(event), range.from);
  return listDays(range).slice(Math.max(from, 0), Math.max(to + 1, 0));
}
