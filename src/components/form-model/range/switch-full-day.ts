import {
  addDays,
  addHours,
  addMinutes,
  differenceInCalendarDays,
  isSameDay,
  max,
  setHours,
  subMilliseconds,
} from 'date-fns';
import { MS_IN_DAY, startOfDayLocal, withTimeOfDay } from '@/foundation/dates';
import { type DateTimeRange, getLocalEnd, getLocalStart } from './date-time-range';

/** A visit keeps its days; a night is one of the day on which it begins. */
export function toFullDayRange({ from, to }: DateTimeRange): DateTimeRange {
  const isVisit = to.getTime() - from.getTime() > MS_IN_DAY;
  const last = startOfDayLocal(isVisit ? subMilliseconds(to, 1) : from);
  return { from: startOfDayLocal(from), to: new Date(last.getTime() + MS_IN_DAY), fullDay: true };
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
