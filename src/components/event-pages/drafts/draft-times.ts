import { lightFormat } from 'date-fns';
import type { EventFormState } from '@/components/form-model';
import type { EventDraft } from '@/components/form-services';
import { getFormTimezone } from '../keep-hours';

type Times = Pick<EventFormState, 'from' | 'to' | 'fullDay'>;

/** The wall clock, without a zone: the phone may have travelled on when the draft is opened. */
export function toDraftTimes({ from, to, fullDay }: Times): Pick<EventDraft, 'from' | 'to' | 'timezone'> {
  const toText = (date: Date) => (fullDay ? date.toISOString() : lightFormat(date, "yyyy-MM-dd'T'HH:mm:ss"));
  return { from: toText(from), to: toText(to), timezone: getFormTimezone() };
}
