import { addDays, subMilliseconds } from 'date-fns';
import { toUserZoneIfEnabled, toZonedDate } from '@/client/view-state';
import type { EventFormState } from '@/components/form-model';
import { fullDayToLocalDate, type Interval, startOfDayLocal } from '@/foundation/dates';

/** The form holds the user's wall clock; rooms are booked by true instants. */
export function getFormInstants({
  from,
  to,
  fullDay,
}: Pick<EventFormState, 'from' | 'to' | 'fullDay'>): Interval {
  const toInstant = (date: Date) => toUserZoneIfEnabled(fullDay ? fullDayToLocalDate(date) : date);
  return { from: toInstant(from), to: toInstant(to) };
}

/** The way back. A whole-day event takes the day alone. */
export function toFormStart(instant: Date, fullDay: boolean): Date {
  const start = toZonedDate(instant);
  return fullDay ? startOfDayLocal(start) : start;
}

export function toFormEnd(instant: Date, fullDay: boolean): Date {
  const end = toZonedDate(instant);
  return fullDay ? startOfDayLocal(addDays(subMilliseconds(end, 1), 1)) : end;
}
