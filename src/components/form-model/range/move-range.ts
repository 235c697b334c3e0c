import { addDays } from 'date-fns';
import { startOfDayLocal } from '@/foundation/dates';
import { type DateTimeRange, getLocalStart } from './date-time-range';
import { getEndAfterMove } from './prepare-date-values';

/** To a start whose local fields name its day, for a full-day range as for a timed one. */
export function moveTo(range: DateTimeRange, start: Date): DateTimeRange {
  const { fullDay } = range;
  const from = fullDay ? startOfDayLocal(start) : start;
  return { from, to: getEndAfterMove(range, from), fullDay };
}

export const moveByDays = (range: DateTimeRange, distance: number): DateTimeRange =>
  moveTo(range, addDays(getLocalStart(range), distance));
