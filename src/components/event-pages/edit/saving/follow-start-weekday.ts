import { type EventFormState, getLocalStart } from '@/components/form-model';
import { type FormRecurrence, getWeekdayOfDate, withRecurrenceDefaults } from '@/components/recurrence';
import { RecurrenceFreq } from '@/config';

/** The rule of a series on one weekday whose occurrence was moved to another; null when the rule stays. */
export function followStartWeekday(current: EventFormState, initial: EventFormState): FormRecurrence | null {
  const day = getWeekdayOfDate(getLocalStart(current));
  // Seen from another zone, an untouched start may well fall on another weekday than the rule names.
  if (day === getWeekdayOfDate(getLocalStart(initial))) return null;

  const { recurrence } = current;
  // Such a rule takes its weekday from the start of the series, whose date the server never moves.
  if (recurrence.freq === RecurrenceFreq.WEEKLY && !recurrence.weekdays?.length) {
    return { ...recurrence, weekdays: [{ day, offset: 0 }] };
  }

  const isOnAnotherDay = ({ weekdays }: FormRecurrence) => weekdays?.length === 1 && weekdays[0]?.day !== day;
  if (!isOnAnotherDay(recurrence) && !isOnAnotherDay(initial.recurrence)) return null;

  const [first, ...others] = recurrence.weekdays ?? [];
  if (!first) return withRecurrenceDefaults({ freq: RecurrenceFreq.WEEKLY, weekdays: [{ day, offset: 0 }] });
  return { ...recurrence, weekdays: [{ ...first, day }, ...others] };
}
