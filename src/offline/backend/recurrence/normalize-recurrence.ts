/*
 * Brings a rule's frequency and weekdays into one form, so that code working with them need not
 * handle unknown or absent values.
 */
import { RecurrenceFreq } from '../api/enums';
import type { RecurrenceWeekDay } from '../api/schema.generated';

const FREQUENCIES: readonly string[] = Object.values(RecurrenceFreq);

export function isRecurrenceFreq(freq: string): freq is RecurrenceFreq {
  return FREQUENCIES.includes(freq);
}

/** What the calendar cannot repeat by counts as yearly. */
export function normalizeFreq(freq: string): RecurrenceFreq {
  return isRecurrenceFreq(freq) ? freq : RecurrenceFreq.YEARLY;
}

export function normalizeWeekdays(
  weekdays: readonly RecurrenceWeekDay[] | null | undefined,
): RecurrenceWeekDay[] | null {
  // A missing offset becomes 0, while a missing list stays null and an empty one stays empty.
  return weekdays?.map(({ day, offset }) => ({ day, offset: offset ?? 0 })) ?? null;
}
