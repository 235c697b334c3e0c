import isEqual from 'fast-deep-equal';
import { type FormRecurrence, getWeekdayOfDate } from '@/components/recurrence';
import { RecurrenceFreq } from '@/config';

function getWeekdays({ freq, weekdays }: FormRecurrence, date: Date) {
  if (freq === RecurrenceFreq.WEEKLY && !weekdays?.length) return [[getWeekdayOfDate(date), null]];
  return weekdays?.map(({ day, offset }) => [day, offset || null]) ?? null;
}

function toComparable(rule: FormRecurrence, date: Date) {
  return {
    freq: rule.freq,
    until: rule.until ?? null,
    interval: rule.interval || 1,
    // Without a count the series is endless, which is not the same as happening once.
    count: rule.count || null,
    weekdays: getWeekdays(rule, date),
    monthdays: rule.monthdays?.length ? rule.monthdays : [date.getDate()],
    months: rule.months?.length ? rule.months : [date.getMonth() + 1],
  };
}

/** Whether two rules repeat alike. The date, read by its local fields, stands in for days and months left out. */
export function isRecurrenceEqual(first: FormRecurrence, second: FormRecurrence, date: Date): boolean {
  return isEqual(toComparable(first, date), toComparable(second, date));
}
