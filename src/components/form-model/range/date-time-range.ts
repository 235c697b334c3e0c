import { addDays } from 'date-fns';
import { fullDayToLocalDate, MS_IN_DAY, startOfDayLocal, toLocalDate } from '@/foundation/dates';

/** A full-day range runs from the UTC midnight of its first day to that of the day after its last. */
export interface DateTimeRange {
  from: Date;
  to: Date;
  fullDay: boolean;
}

/** Whether the ends of a full-day range are in the stored form already, rather than local dates. */
export function isStoredForm({ from, to }: Pick<DateTimeRange, 'from' | 'to'>): boolean {
  return [from, to].every((date) => date.getTime() % MS_IN_DAY === 0);
}

/** Brings a full-day range of local dates into the stored form, one day long at least. Others stay as they are. */
export function toStoredRange({ from, to, fullDay }: DateTimeRange): DateTimeRange {
  if (!fullDay) return { from, to, fullDay };
  // Read as local dates once more, stored days would move back by one west of Greenwich.
  const isStored = isStoredForm({ from, to });
  const first = isStored ? from : startOfDayLocal(from);
  const end = isStored ? to : startOfDayLocal(to);
  return { from: first, to: end > first ? end : new Date(first.getTime() + MS_IN_DAY), fullDay };
}

/** The start as a date whose local fields name its day, for a full-day range as for a timed one. */
export function getLocalStart({ from, fullDay }: Pick<DateTimeRange, 'from' | 'fullDay'>): Date {
  return toLocalDate(from, fullDay);
}

/** The end as a person names it: of a full-day range its last day, not the midnight after it. */
export function getLocalEnd({ to, fullDay }: Pick<DateTimeRange, 'to' | 'fullDay'>): Date {
  return fullDay ? addDays(fullDayToLocalDate(to), -1) : to;
}
