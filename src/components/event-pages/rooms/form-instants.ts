import { addDays, subMilliseconds } from 'date-fns';
import type { EventFormState } from '@/components/form-model';
import { getLocalInterval, type Interval, startOfDayLocal } from '@/foundation/dates';
import { toUserZoneIfEnabled, toZonedDate } from '@/ui/view-state';

/** The form holds the user's wall clock; rooms are booked by true instants. */
export function getFormInstants(state: Pick<EventFormState, 'from' | 'to' | 'fullDay'>): Interval {
  const { from, to } = getLocalInterval(state);
  return { from: toUserZoneIfEnabled(from), to: toUserZoneIfEnabled(to) };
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
