import { addWeeks, isSameMonth } from 'date-fns';
import { WeekDayName } from '@/config';
import { WEEKDAYS } from '@/foundation/dates';
import type { WeekdayEntry } from './form-recurrence';

export const LAST_OCCURRENCE = -1;

export function getWeekdayOfDate(date: Date): WeekDayName {
  return WEEKDAYS[date.getDay() - 1] ?? WeekDayName.SU;
}

/** Which such weekday of its month the date is. A fourth that is also the last counts as the last. */
export function getWeekdayOccurrence(date: Date): number {
  if (!isSameMonth(date, addWeeks(date, 1))) return LAST_OCCURRENCE;
  return Math.ceil(date.getDate() / WEEKDAYS.length);
}

export function toWeekdayEntries(days: readonly WeekDayName[]): WeekdayEntry[] {
  return days.map((day) => ({ day, offset: null }));
}

/** Sorts the list itself, Monday first. */
export function sortWeekdayEntries<Entry extends Pick<WeekdayEntry, 'day'>>(entries: Entry[]): Entry[] {
  return entries.sort((a, b) => WEEKDAYS.indexOf(a.day) - WEEKDAYS.indexOf(b.day));
}
