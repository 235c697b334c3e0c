import { isValid } from 'date-fns';
import { getToday } from '@/config/user-time';
import { type CalendarDate, parseDay, toCalendarDate } from '@/foundation/dates';
import { getSearchParams, readNamedDay } from '@/navigation';

/** The day of the event that the address names, or today. */
export function getDateFromUrl(): CalendarDate {
  const { from, fullDay } = getSearchParams();
  const date = new Date(from ?? '');
  if (!isValid(date)) return getToday();
  return parseDay(from) ?? (fullDay ? readNamedDay(date) : toCalendarDate(date));
}
