import { addDays, eachDayOfInterval, isSameDay, startOfDay } from 'date-fns';
import { type Interval, MS_IN_SECOND, toInterval } from '@/foundation/dates';

/** A column of the strip. */
export interface WeekDay {
  day: Date;
  isCurrent: boolean;
  isPast: boolean;
  /** Sunday is 0. */
  dayNumber: number;
  isSelected: boolean;
}

export function buildWeekDays(interval: Interval, selectedDate: Date, today: Date): WeekDay[] {
  return eachDayOfInterval(toInterval(interval)).map((day) => ({
    day,
    isCurrent: isSameDay(day, today),
    isPast: day < startOfDay(today),
    dayNumber: day.getDay(),
    isSelected: isSameDay(day, selectedDate),
  }));
}

/** The timed events of each day. One over midnight is in both its days; one that ends at midnight is not. */
export function groupEventsByDay<E extends Interval>(events: readonly E[], days: readonly WeekDay[]): E[][] {
  const groups = days.map((): E[] => []);
  const firstDay = days[0]?.day;
  if (!firstDay) return groups;

  const findColumn = createColumnFinder(firstDay, days.length);
  for (const event of events) {
    const from = event.from.getTime();
    const first = findColumn(from);
    const last = findColumn(Math.max(from, event.to.getTime() - MS_IN_SECOND));
    groups[first]?.push(event);
    if (last !== first) groups[last]?.push(event);
  }
  return groups;
}

/** By the days' own starts, since two days of a year are not 24 hours long. Outside the strip it finds no column. */
function createColumnFinder(firstDay: Date, count: number): (time: number) => number {
  const starts = Array.from({ length: count + 1 }, (_, index) => addDays(firstDay, index).getTime());
  return (time) => starts.findIndex((start) => time < start) - 1;
}
