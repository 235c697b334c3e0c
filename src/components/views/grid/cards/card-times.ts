import { differenceInMinutes, endOfDay, startOfDay } from 'date-fns';
import {
  type CalendarDate,
  type Interval,
  isMidnight,
  MS_IN_DAY,
  MS_IN_MINUTE,
  stepDays,
  toCalendarDate,
  toClockDate,
} from '@/foundation/dates';

export function getWholeMinutes({ from, to }: Interval): number {
  return Math.trunc((to.getTime() - from.getTime()) / MS_IN_MINUTE);
}

/** How much of an event over midnight a column shows. */
export function getVisibleDurationMinutes(from: Date, to: Date, columnDay?: CalendarDate): number {
  const isOneDay = from.getDate() === to.getDate() && to.getTime() - from.getTime() <= MS_IN_DAY;
  if (!columnDay || isOneDay || isMidnight(to)) return getWholeMinutes({ from, to });
  if (toCalendarDate(from) === columnDay) return differenceInMinutes(endOfDay(from), from);
  return differenceInMinutes(to, startOfDay(to));
}

/** A resize knows only its own column's day; where it stops at midnight, the card still names the real time. */
export function getCardDisplayInterval(event: Interval, resizing?: Interval): Interval {
  if (!resizing) return event;
  const endsWithItsDay = event.to <= toClockDate(stepDays(toCalendarDate(event.from), 1));
  if (endsWithItsDay) return resizing;
  return {
    from: event.from < resizing.from && isMidnight(resizing.from) ? event.from : resizing.from,
    to: event.to > resizing.to && isMidnight(resizing.to) ? event.to : resizing.to,
  };
}
