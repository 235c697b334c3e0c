import { addDays, differenceInCalendarDays, max } from 'date-fns';
import { getClockReading, MS_IN_DAY, MS_IN_HOUR, withTimeOfDay } from '@/foundation/dates';
import type { DateTimeRange } from './date-time-range';

export type RangeInputType = 'timeFrom' | 'timeTo' | 'dateFrom' | 'dateTo' | 'external';

/** The current range with one end replaced. The ends of a full-day one are in their stored form. */
export interface ProposedRange extends DateTimeRange {
  inputType: RangeInputType;
}

/** An end before the start is that of a night, unless it would be longer than any duty with its handover. */
const LONGEST_NIGHT_MS = 16 * MS_IN_HOUR;

const after = (date: Date, ms: number) => new Date(date.getTime() + ms);

/** Where a range ends that goes to another start, given in the same form. */
export function getEndAfterMove(current: DateTimeRange, from: Date): Date {
  if (current.fullDay) return after(from, current.to.getTime() - current.from.getTime());
  if (current.to.getHours() === 23 && current.to.getMinutes() === 59) {
    // "Until the end of the day" stays so, and does not spill into one more day.
    const lastDay = addDays(from, differenceInCalendarDays(current.to, current.from));
    return max([from, withTimeOfDay(lastDay, current.to)]);
  }
  // The length on the clock that the form shows: the device's own may change on one of these days.
  const end = new Date(from);
  end.setMilliseconds(end.getMilliseconds() + getClockReading(current.to) - getClockReading(current.from));
  return end;
}

/** Keeps a range sensible when one of its ends changes. The order of the rules matters. */
export function prepareDateValues(current: DateTimeRange, proposal: ProposedRange): DateTimeRange {
  const { inputType, from, to, fullDay } = proposal;
  if (inputType === 'external' || inputType === 'dateTo') return { from, to, fullDay };

  const isShorterThanDay = current.to.getTime() - current.from.getTime() < MS_IN_DAY;
  if (inputType === 'dateFrom' && fullDay && (isShorterThanDay || to <= from)) {
    return { from, to: after(from, MS_IN_DAY), fullDay };
  }

  const staysFullDay = fullDay && to.getTime() - from.getTime() >= MS_IN_DAY;
  if (inputType === 'timeTo') {
    if (to >= from) return { from, to, fullDay: staysFullDay };
    const morning = addDays(to, 1);
    if (getClockReading(morning) - getClockReading(from) <= LONGEST_NIGHT_MS)
      return { from, to: morning, fullDay };
  }
  return { from, to: getEndAfterMove(current, from), fullDay: staysFullDay };
}
