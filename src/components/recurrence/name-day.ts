import { RecurrenceFreq } from '@/config';
import type { FormRecurrence } from './form-recurrence';
import { getWeekdayOfDate } from './weekdays';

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
