import { MS_IN_DAY } from '@/foundation/dates';
import { toZonedDate } from '@/ui/view-state';
import { type DateTimeRange, getLocalStart } from './date-time-range';

/** The start that the series has for one of its times, as the form would show it: that one may have been moved since. */
export function getUsualStart(recurrenceID: string, { fullDay }: Pick<DateTimeRange, 'fullDay'>): Date {
  const start = new Date(recurrenceID);
  const isDate = fullDay && start.getTime() % MS_IN_DAY === 0;
  return getLocalStart({ from: isDate ? start : toZonedDate(start), fullDay: isDate });
}
