import { isValid, startOfDay } from 'date-fns';
import { toUserTimezone } from '@/config/user-time';

/** The day that an address names in epoch milliseconds; today when it names none. */
export function readTemplatesDate(text: string | undefined): Date {
  const date = new Date(text ? Number(text) : Number.NaN);
  return startOfDay(isValid(date) ? date : toUserTimezone());
}
