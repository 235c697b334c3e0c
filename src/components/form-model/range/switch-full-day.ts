import { addDays, addHours, addMinutes, differenceInCalendarDays, setHours, subMilliseconds } from 'date-fns';
import { MS_IN_DAY, startOfDayLocal, withTimeOfDay } from '@/foundation/dates';
import { type DateTimeRange, getLocalEnd, getLocalStart } from './date-time-range';

/** A visit keeps its days; a night is one of the day on which it begins. */
export function toFullDayRange({ from, to }: DateTimeRange): DateTimeRange {
  const isVisit = to.getTime() - from.getTime() > MS_IN_DAY;
  const last = startOfDayLocal(isVisit ? subMilliseconds(to, 1) : from);
  return { from: startOfDayLocal(from), to: new Date(last.getTime() + MS_IN_DAY), fullDay: true };
}

/** The hours from before it became a full-day event, moved like its first and its last day since. */
export function toRangeAtHours(range: DateTimeRange, hours: DateTimeRange): DateTimeRange {
  const days = toFullDayRange(hours);
  const from = addDays(hours.from, differenceInCalendarDays(getLocalStart(range), getLocalStart(days)));
  const to = addDays(hours.to, differenceInCalendarDays(getLocalEnd(range), getLocalEnd(days)));
  const moved = { from, to, fullDay: false };
  // A night ends after its day, and a visit on its last: one has become the other.
  if (to <= from && hours.to > hours.from) return { ...moved, to: addDays(to, 1) };
  return toFullDayRange(moved).to > range.to ? { ...moved, to: addDays(to, -1) } : moved;
}

/** For an event that never had a time: the coming hour, on its days. */
export function toTimedRange(range: DateTimeRange, now: Date, lengthMinutes: number): DateTimeRange {
  const from = setHours(getLocalStart(range), addHours(now, 1).getHours());
  const to = addMinutes(withTimeOfDay(getLocalEnd(range), from), lengthMinutes);
  return { from, to, fullDay: false };
}
