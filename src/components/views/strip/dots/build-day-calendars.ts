import { addDays, max, startOfDay } from 'date-fns';
import { type LiteEvent, toDisplayDates } from '@/client/models';
import { getLocalInterval, type Interval } from '@/foundation/dates';

export type DotCalendar = Pick<LiteEvent['calendar'], 'uid' | 'color' | 'type'>;

export type DotEvent = Pick<LiteEvent, 'from' | 'to' | 'fullDay' | 'isDeleted'> & { calendar: DotCalendar };

/** One calendar for each colour that has events on the day, by the day's `toDateString()`. */
export type DayCalendars = ReadonlyMap<string, readonly DotCalendar[]>;

export function buildDayCalendars(
  events: readonly DotEvent[],
  range: Interval,
  isShown: (calendar: DotCalendar) => boolean,
): DayCalendars {
  const colorsByDay = new Map<string, Map<string, DotCalendar>>();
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

function getTouchedDays(event: DotEvent, range: Interval): string[] {
  const { from, to } = getLocalInterval(toDisplayDates(event));
  // What ends at midnight is over when the next day begins.
  const last = Math.min(Math.max(from.getTime(), to.getTime() - 1), range.to.getTime());

  const days: string[] = [];
  for (
    let day = startOfDay(max([from, range.from]));
    day.getTime() <= last;
    day = startOfDay(addDays(day, 1))
  )
    days.push(day.toDateString());
  return days;
}
