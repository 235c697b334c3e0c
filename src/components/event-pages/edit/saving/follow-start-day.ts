import isEqual from 'fast-deep-equal';
import { type EventFormState, followMovedTime } from '@/components/form-model';
import { toRecurrenceInput } from '../../to-recurrence-input';

/** The rule of a series whose occurrence falls on another day than it names; undefined when the rule stays. */
export function followStartDay(current: EventFormState, initial: EventFormState) {
  const recurrence = followMovedTime(initial, current);
  const rule = toRecurrenceInput({ ...current, recurrence });
  // The clocks of the device and of the account may show different days. On either of them the rule may have stayed.
  const isKept = isEqual(recurrence, initial.recurrence) || isEqual(rule, toRecurrenceInput(initial));
  return isKept ? undefined : rule;
}
