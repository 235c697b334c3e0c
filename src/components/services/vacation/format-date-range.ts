import { format, isSameDay, isSameMonth } from 'date-fns';
import { EM_DASH } from '@/foundation/messages';

const SHORT_DAY_PATTERN = ' d MMM';

function formatDate(date: Date, pattern: string): string {
  return format(date, pattern);
}

/** A day with its month begins with a blank: such texts follow a word. */
export function formatDateRange(from: Date, to?: Date | null): string {
  if (!to || isSameDay(from, to)) return formatDate(from, ' d MMMM');
  const start = formatDate(from, isSameMonth(from, to) ? 'd' : SHORT_DAY_PATTERN);
  return `${start} ${EM_DASH} ${formatDate(to, SHORT_DAY_PATTERN)}`;
}
