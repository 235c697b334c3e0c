import { isValid } from 'date-fns';
import { toUserTimezone } from '@/config/user-time';
import { getSearchParams } from '@/navigation';

/** The start of the event that the address names, or now. */
export function getDateFromUrl(): Date {
  const date = new Date(getSearchParams().from ?? '');
  return isValid(date) ? date : toUserTimezone();
}
