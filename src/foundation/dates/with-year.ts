import { addYears } from 'date-fns';

/** 29 February of a common year is the 28th, not 1 March. */
export function withYear(date: Date, year: number): Date {
  return addYears(date, year - date.getFullYear());
}
