/*
 * The rules of picking a vacation by taps, free of any state. One function turns the stored dates
 * and a tap into the next dates, the other says how a single day is drawn for given dates.
 */
import type { CalendarDate } from '@/foundation/dates';
import { isDayInVacation } from '../pay/vacation-pay';
import type { VacationDates } from '../state/vacation-store';

export interface RangeFlags {
  isRangeDaySelected: boolean;
  /** The first or the last day. */
  isRangeDayActive: boolean;
  isRangeDaySelectionStart: boolean;
  isRangeDaySelectionEnd: boolean;
  /**
   * True for the lone start of an open range and for a finished range of one day.
   */
  isRangeDaySingleSelected: boolean;
}

/** A tap after a finished range begins another; the second tap closes it, in either direction. */
export function applyTap({ vacationStart, vacationEnd }: VacationDates, tapped: CalendarDate): VacationDates {
  // With 10 to 14 stored, a tap on 12 leaves 12 with an open end.
  if (vacationEnd) return { vacationStart: tapped, vacationEnd: undefined };
  // From an open 10, a tap on 7 gives 7 to 10, and a second tap on 10 gives that one day. The
  // start is thus never after the end.
  return tapped < vacationStart
    ? { vacationStart: tapped, vacationEnd: vacationStart }
    : { vacationStart, vacationEnd: tapped };
}

export function getRangeFlags(day: CalendarDate, { vacationStart, vacationEnd }: VacationDates): RangeFlags {
  const isFirst = day === vacationStart;
  const isLast = day === vacationEnd;
  return {
    isRangeDaySelected: isDayInVacation(day, vacationStart, vacationEnd),
    isRangeDayActive: isFirst || isLast,
    isRangeDaySelectionStart: isFirst && vacationEnd !== undefined,
    isRangeDaySelectionEnd: isLast,
    isRangeDaySingleSelected: isFirst && (!vacationEnd || isLast),
  };
}
