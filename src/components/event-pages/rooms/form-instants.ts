import { toUserZoneIfEnabled } from '@/client/view-state';
import type { EventFormState } from '@/components/form-model';
import { fullDayToLocalDate, type Interval } from '@/foundation/dates';

/** The form holds the user's wall clock; rooms are booked by true instants. */
export function getFormInstants({
  from,
  to,
  fullDay,
}: Pick<EventFormState, 'from' | 'to' | 'fullDay'>): Interval {
  const toInstant = (date: Date) => toUserZoneIfEnabled(fullDay ? fullDayToLocalDate(date) : date);
  return { from: toInstant(from), to: toInstant(to) };
}
