import isEqual from 'fast-deep-equal';
import { type EventFormState, followStart, getLocalStart } from '@/components/form-model';
import { type FormRecurrence, getWeekdayOfDate } from '@/components/recurrence';
import { RecurrenceFreq } from '@/config';
import { toRecurrenceInput } from '../../to-recurrence-input';

/**
 * Says outright on which day the event repeats. A rule that leaves it to the start would take the day on which the
 * series once began, and not the one that the form shows.
 */
export function nameDay(rule: FormRecurrence, start: Date): FormRecurrence {
  const { freq, weekdays, monthdays, months } = rule;
  const date = start.getDate();
  if (weekdays?.length) return rule;
  if (freq === RecurrenceFreq.WEEKLY) {
    return { ...rule, weekdays: [{ day: getWeekdayOfDate(start), offset: 0 }] };
  }
  if (freq === RecurrenceFreq.MONTHLY && !monthdays?.length) return { ...rule, monthdays: [date] };
  const isOnOneDate = (monthdays?.length ?? 0) < 2 && (months?.length ?? 0) < 2;
  if (freq !== RecurrenceFreq.YEARLY || !isOnOneDate) return rule;
  return { ...rule, monthdays: [date], months: [start.getMonth() + 1] };
}

/** The rule of a series whose occurrence falls on another day than it names; undefined when the rule stays. */
export function followStartDay(current: EventFormState, initial: EventFormState) {
  const [start, initialStart] = [getLocalStart(current), getLocalStart(initial)];
  const followed = followStart(initial.recurrence, initialStart, start);
  const rule = toRecurrenceInput({ ...current, recurrence: nameDay(followed, start) });
  // Seen from another zone, an untouched start may well fall on another day than the rule names.
  const initialRule = toRecurrenceInput({
    ...initial,
    recurrence: nameDay(initial.recurrence, initialStart),
  });
  return isEqual(rule, initialRule) ? undefined : rule;
}
