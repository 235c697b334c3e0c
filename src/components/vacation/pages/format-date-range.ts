import { format } from 'date-fns';
import { type CalendarDate, getMonthOf, toClockDate } from '@/foundation/dates';
import { EM_DASH } from '@/foundation/messages';

const SHORT_DAY_PATTERN = ' d MMM';

function formatDay(day: CalendarDate, pattern: string): string {
  return format(toClockDate(day), pattern);
}

/** A day with its month begins with a blank: such texts follow a word. */
export function formatDateRange(from: CalendarDate, to?: CalendarDate | null): string {
  if (!to || from === to) return formatDay(from, ' d MMMM');
  const isOneMonth = getMonthOf(from).from === getMonthOf(to).from;
  const start = formatDay(from, isOneMonth ? 'd' : SHORT_DAY_PATTERN);
  return `${start} ${EM_DASH} ${formatDay(to, SHORT_DAY_PATTERN)}`;
}
