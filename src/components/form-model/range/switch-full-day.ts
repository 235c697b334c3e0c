import { addDays, addHours, addMinutes, differenceInCalendarDays, isSameDay, max, setHours } from 'date-fns';
import { MS_IN_DAY, startOfDayLocal, withTimeOfDay } from '@/foundation/dates';
import { type DateTimeRange, getLocalEnd, getLocalStart } from './date-time-range';

export function toFullDayRange({ from }: DateTimeRange): DateTimeRange {
  const first = startOfDayLocal(from);
  return { from: first, to: new Date(first.getTime() + MS_IN_DAY), fullDay: true };
}

/** The hours from before it became a full-day event, on the days that it has now. */
export function toRangeAtHours(range: DateTimeRange, hours: DateTimeRange): DateTimeRange {
  const [first, last] = [getLocalStart(range), getLocalEnd(range)];
  const from = withTimeOfDay(first, hours.from);
  // Of a single day the end may have been in the next one.
  const lastDay = isSameDay(first, last)
    ? addDays(first, differenceInCalendarDays(hours.to, hours.from))
    : last;
  return { from, to: max([from, withTimeOfDay(lastDay, hours.to)]), fullDay: false };
}

/** For an event that never had a time: its first day, at the coming hour. */
export function toTimedRange(range: DateTimeRange, now: Date, lengthMinutes: number): DateTimeRange {
  const from = setHours(getLocalStart(range), addHours(now, 1).getHours());
  return { from, to: addMinutes(from, lengthMinutes), fullDay: false };
}
