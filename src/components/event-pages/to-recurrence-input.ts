import { endOfDay } from 'date-fns';
import type { EventInput } from '@/client/graphql/documents';
import { type EventFormState, getLocalStart } from '@/components/form-model';
import { toAccountRule, UnsaidRuleError } from '@/components/recurrence';
import { MS_IN_DAY } from '@/foundation/dates';
import { toUserZoneIfEnabled, toZonedDate } from '@/ui/view-state';

/** The person chose a day: the occurrence on it takes place, whatever the time of day that the event has got since. */
function getEndOfLastDay(until: string, fullDay: boolean): string {
  // Such a midnight names a date already; west of Greenwich its clocks show the day before.
  if (fullDay && Date.parse(until) % MS_IN_DAY === 0) return until;
  return toUserZoneIfEnabled(endOfDay(toZonedDate(until))).toISOString();
}

type RepeatedState = Pick<EventFormState, 'recurrence' | 'from' | 'fullDay'>;

const getAccountRule = ({ recurrence, from, fullDay }: RepeatedState) =>
  toAccountRule({ recurrence, start: getLocalStart({ from, fullDay }), fullDay });

/** Before such an event is sent: it would leave out days that the form promises. */
export function checkRule(state: RepeatedState): void {
  if (!getAccountRule(state)) throw new UnsaidRuleError();
}

/** Null for an event that does not repeat. The days taken out of a series are the server's to keep. */
export function toRecurrenceInput(state: RepeatedState): NonNullable<EventInput['recurrence']> | null {
  const { freq, exdates: _exdates, until, ...rule } = getAccountRule(state) ?? state.recurrence;
  return freq === 'never' ? null : { freq, ...rule, until: until && getEndOfLastDay(until, state.fullDay) };
}
