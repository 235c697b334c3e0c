import { endOfDay } from 'date-fns';
import type { EventInput } from '@/client/graphql/documents';
import { type EventFormState, getLocalStart } from '@/components/form-model';
import { toAccountRule } from '@/components/recurrence';
import { MS_IN_DAY } from '@/foundation/dates';
import { toUserZoneIfEnabled, toZonedDate } from '@/ui/view-state';

/** The person chose a day: the occurrence on it takes place, whatever the time of day that the event has got since. */
function getEndOfLastDay(until: string, fullDay: boolean): string {
  // Such a midnight names a date already; west of Greenwich its clocks show the day before.
  if (fullDay && Date.parse(until) % MS_IN_DAY === 0) return until;
  return toUserZoneIfEnabled(endOfDay(toZonedDate(until))).toISOString();
}

/** Null for an event that does not repeat. The days taken out of a series are the server's to keep. */
export function toRecurrenceInput({
  recurrence,
  from,
  fullDay,
}: Pick<EventFormState, 'recurrence' | 'from' | 'fullDay'>): NonNullable<EventInput['recurrence']> | null {
  const start = getLocalStart({ from, fullDay });
  const { freq, exdates: _exdates, until, ...rule } = toAccountRule({ recurrence, start, fullDay });
  return freq === 'never' ? null : { freq, ...rule, until: until && getEndOfLastDay(until, fullDay) };
}
