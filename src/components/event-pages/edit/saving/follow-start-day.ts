import isEqual from 'fast-deep-equal';
import { type EventFormState, getLocalStart } from '@/components/form-model';
import { type FormRecurrence, getWeekdayOccurrence, getWeekdayOfDate } from '@/components/recurrence';
import { RecurrenceFreq } from '@/config';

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

/** The rule of a series whose occurrence was moved to another day than it names; null when the rule stays. */
export function followStartDay(current: EventFormState, initial: EventFormState): FormRecurrence | null {
  const { recurrence } = current;
  // Seen from another zone, an untouched start may well fall on another day than the rule names.
  const [start, initialStart] = [getLocalStart(current), getLocalStart(initial)];
  const named = nameDay(recurrence, start);
  if (!isEqual(named, nameDay(recurrence, initialStart))) return named;

  const day = getWeekdayOfDate(start);
  const [weekday, ...others] = recurrence.weekdays ?? [];
  if (!weekday || others.length > 0 || weekday.day === day || day === getWeekdayOfDate(initialStart)) {
    return null;
  }
  // "The first Monday" that was moved to the day after may be the second Tuesday.
  const offset = recurrence.freq === RecurrenceFreq.MONTHLY ? getWeekdayOccurrence(start) : weekday.offset;
  return { ...recurrence, weekdays: [{ day, offset }] };
}
