import type { EventInput } from '@/client/graphql/documents';
import type { FormRecurrence } from '@/components/recurrence';

/** Null for an event that does not repeat. The days taken out of a series are the server's to keep. */
export function toRecurrenceInput({
  freq,
  exdates: _exdates,
  ...rule
}: FormRecurrence): NonNullable<EventInput['recurrence']> | null {
  return freq === 'never' ? null : { freq, ...rule };
}
