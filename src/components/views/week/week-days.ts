import { type EventTimes, getDaySpan } from '@/client/models';
import { type CalendarDate, type DayInterval, listDays, readDay } from '@/foundation/dates';

/** A column of the strip. */
export interface WeekDay {
  day: CalendarDate;
  isCurrent: boolean;
  isPast: boolean;
  /** Sunday is 0. */
  dayNumber: number;
  isSelected: boolean;
}

export function buildWeekDays(
  interval: DayInterval,
  selectedDate: CalendarDate,
  today: CalendarDate,
): WeekDay[] {
  return listDays(interval).map((day) => ({
    day,
    isCurrent: day === today,
    isPast: day < today,
    dayNumber: readDay(day).weekday,
    isSelected: day === selectedDate,
  }));
}

/** The events of each day. One over midnight is in both its days; one that ends at midnight is not. */
export function groupEventsByDay<E extends EventTimes>(
  events: readonly E[],
  days: readonly WeekDay[],
): E[][] {
  const groups = days.map((): E[] => []);
  const firstDay = days[0]?.day;
  if (!firstDay) return groups;

  for (const event of events) {
    const { from, to } = getDaySpan(event, firstDay);
    for (const group of groups.slice(Math.max(from, 0), Math.max(to + 1, 0))) group.push(event);
  }
  return groups;
}
