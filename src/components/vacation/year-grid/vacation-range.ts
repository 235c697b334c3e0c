import { endOfDay, isSameDay, max, min, startOfDay } from 'date-fns';
import { isDayInVacation } from '../pay/vacation-pay';

export interface VacationRange {
  start: Date;
  end?: Date;
}

export interface RangeFlags {
  isRangeDaySelected: boolean;
  /** The first or the last day. */
  isRangeDayActive: boolean;
  isRangeDaySelectionStart: boolean;
  isRangeDaySelectionEnd: boolean;
  isRangeDaySingleSelected: boolean;
}

/** A tap after a finished range begins another; the second tap closes it, in either direction. */
export function applyTap({ start, end }: VacationRange, tapped: Date): VacationRange {
  if (end) return { start: startOfDay(tapped) };
  return { start: startOfDay(min([start, tapped])), end: endOfDay(max([start, tapped])) };
}

export function getRangeFlags(date: Date, { start, end }: VacationRange): RangeFlags {
  const isFirst = isSameDay(date, start);
  const isLast = end !== undefined && isSameDay(date, end);
  return {
    isRangeDaySelected: isDayInVacation(date, start, end),
    isRangeDayActive: isFirst || isLast,
    isRangeDaySelectionStart: isFirst && end !== undefined,
    isRangeDaySelectionEnd: isLast,
    isRangeDaySingleSelected: isFirst && (!end || isLast),
  };
}
