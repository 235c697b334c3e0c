import { addHours, addMinutes, setHours } from 'date-fns';
import { MS_IN_DAY, startOfDayLocal } from '@/foundation/dates';
import { type DateTimeRange, getLocalStart } from './date-time-range';

export function toFullDayRange({ from }: DateTimeRange): DateTimeRange {
  const first = startOfDayLocal(from);
  return { from: first, to: new Date(first.getTime() + MS_IN_DAY), fullDay: true };
}

/** For an event that never had a time: its first day, at the coming hour. */
export function toTimedRange(range: DateTimeRange, now: Date, lengthMinutes: number): DateTimeRange {
  const from = setHours(getLocalStart(range), addHours(now, 1).getHours());
  return { from, to: addMinutes(from, lengthMinutes), fullDay: false };
}
