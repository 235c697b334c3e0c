import { RecurrenceFreq } from '../api/enums';
import type { DayRule } from './day-rule';

/** Every month has these; of later ones some months have none. */
const LAST_SAFE_MONTHDAY = 28;
const LAST_SAFE_WEEK = 4;

function countInMonth({ weekdays, monthdays }: DayRule): number | null {
  if (weekdays && monthdays) return null;
  if (monthdays) {
    return monthdays.every((day) => day > 0 && day <= LAST_SAFE_MONTHDAY) ? monthdays.length : null;
  }
  // Weeks counted from the end are left out: the first and the fourth last Monday may be one day.
  const isSafe = weekdays?.every(({ n }) => n !== undefined && n > 0 && n <= LAST_SAFE_WEEK);
  return isSafe ? new Set(weekdays?.map(String)).size : null;
}

/**
 * How many occurrences every whole period of the rule holds, or null when that differs from period to period
 * (the 31st, a fifth Monday). Where it is known, "the 100th time" is found by division, not by counting.
 */
export function getOccurrencesPerPeriod(rule: DayRule): number | null {
  const { freq, weekdays, monthdays, months } = rule;
  if (freq === RecurrenceFreq.YEARLY) {
    if (!months) return null;
    const perMonth = countInMonth(rule);
    return perMonth && perMonth * months.length;
  }
  if (months) return null;
  if (freq === RecurrenceFreq.MONTHLY) return countInMonth(rule);
  if (monthdays) return null;
  if (freq === RecurrenceFreq.DAILY) return weekdays ? null : 1;
  return weekdays && new Set(weekdays.map(({ weekday }) => weekday)).size;
}
