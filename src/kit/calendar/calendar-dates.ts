import type { NormalizedKey } from '../tappable/normalized-key';

/** Sunday 0 to Saturday 6. */
export type Weekday = 0 | 1 | 2 | 3 | 4 | 5 | 6;

const DAYS_IN_WEEK = 7;

/** By the fields of the calendar, not by hours: a day of a clock change has 23 or 25 of them. */
export function addDays(date: Date, days: number): Date {
  const moved = new Date(date);
  moved.setDate(moved.getDate() + days);
  return moved;
}

/** The 31st has no place in June: the last day of the month takes it in. */
export function addMonths(date: Date, months: number): Date {
  const moved = new Date(date);
  moved.setDate(1);
  moved.setMonth(moved.getMonth() + months);
  moved.setDate(Math.min(date.getDate(), getDaysInMonth(moved)));
  return moved;
}

const getDaysInMonth = (date: Date) => new Date(date.getFullYear(), date.getMonth() + 1, 0).getDate();

const startOfDay = (date: Date) => new Date(date.getFullYear(), date.getMonth(), date.getDate());

export const isSameDay = (a: Date, b: Date): boolean => startOfDay(a).getTime() === startOfDay(b).getTime();

export const isSameMonth = (a: Date, b: Date): boolean =>
  a.getMonth() === b.getMonth() && a.getFullYear() === b.getFullYear();

export const isDayBefore = (a: Date, b: Date): boolean => startOfDay(a) < startOfDay(b);

/** From the week that holds the 1st to the week that holds the last day. */
export function getMonthWeeks(date: Date, weekStartsOn: Weekday = 1): Date[][] {
  const first = new Date(date.getFullYear(), date.getMonth(), 1);
  const daysBefore = (first.getDay() - weekStartsOn + DAYS_IN_WEEK) % DAYS_IN_WEEK;
  const weeksCount = Math.ceil((daysBefore + getDaysInMonth(first)) / DAYS_IN_WEEK);
  return Array.from({ length: weeksCount }, (_, week) =>
    Array.from({ length: DAYS_IN_WEEK }, (_, day) => addDays(first, week * DAYS_IN_WEEK + day - daysBefore)),
  );
}

const capitalize = (text: string) => text.charAt(0).toUpperCase() + text.slice(1);

/** Ready-made, since they stand on the first screen: a page's first formatter takes as long to make as drawing that. */
const RUSSIAN_WEEKDAYS = ['Вс', 'Пн', 'Вт', 'Ср', 'Чт', 'Пт', 'Сб'];

export function getWeekdayNames(locale: string, weekStartsOn: Weekday = 1): string[] {
  if (locale === 'ru')
    return [...RUSSIAN_WEEKDAYS.slice(weekStartsOn), ...RUSSIAN_WEEKDAYS.slice(0, weekStartsOn)];
  const { format } = new Intl.DateTimeFormat(locale, { weekday: 'short' });
  // The 4th of January 1970 was a Sunday.
  return Array.from({ length: DAYS_IN_WEEK }, (_, day) =>
    capitalize(format(new Date(1970, 0, 4 + weekStartsOn + day))),
  );
}

export function getMonthNames(locale: string): string[] {
  const { format } = new Intl.DateTimeFormat(locale, { month: 'long' });
  return Array.from({ length: 12 }, (_, month) => capitalize(format(new Date(1970, month, 1))));
}

export function getYearsAround(year: number, range = 100): number[] {
  return Array.from({ length: 2 * range + 1 }, (_, index) => year - range + index);
}

const STEPS: Partial<Record<NormalizedKey, number>> = {
  ArrowLeft: -1,
  ArrowRight: 1,
  ArrowUp: -DAYS_IN_WEEK,
  ArrowDown: DAYS_IN_WEEK,
};

/** The day that an arrow key leads to; no other key leads anywhere. */
export function getNextFocusedDay(from: Date, key: NormalizedKey | undefined): Date | undefined {
  const step = key && STEPS[key];
  return step ? addDays(from, step) : undefined;
}

/** A tapped day takes over the time of the value that it replaces. */
export function withTimeOf(day: Date, value: Date | null | undefined): Date {
  const result = new Date(day);
  if (value)
    result.setHours(value.getHours(), value.getMinutes(), value.getSeconds(), value.getMilliseconds());
  return result;
}
