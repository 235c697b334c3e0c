import isEqual from 'fast-deep-equal';
import { type EventFormState, followStart, getLocalStart } from '@/components/form-model';
import { toRecurrenceInput } from '../../to-recurrence-input';

/** The rule of a series whose occurrence falls on another day than it names; undefined when the rule stays. */
export function followStartDay(current: EventFormState, initial: EventFormState) {
  const [start, initialStart] = [getLocalStart(current), getLocalStart(initial)];
  const recurrence = followStart(initial.recurrence, initialStart, start);
  const rule = toRecurrenceInput({ ...current, recurrence });
  // Seen from another zone, an untouched start may well fall on another day than the rule names.
  return isEqual(rule, toRecurrenceInput(initial)) ? undefined : rule;
}
