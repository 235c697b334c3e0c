/*
 * Writes the two ends of an event as one text, with a single pattern for both.
 */
import { format, isSameDay, isSameYear } from 'date-fns';
import { type DateValue, ensureDate } from '@/foundation/dates';
import { EM_DASH, formatMessage } from '@/foundation/messages';
import { messages } from '../messages';

/** Names the day, and the year, only when the ends differ in it. */
export function formatEventTimeRange(from: DateValue, to: DateValue, fullDay?: boolean | null): string {
  if (fullDay) return formatMessage(messages.allDay);
  const start = ensureDate(from);
  const end = ensureDate(to);
  const pattern = getPattern(start, end);
  return `${format(start, pattern)} ${EM_DASH} ${format(end, pattern)}`;
}

function getPattern(start: Date, end: Date): string {
  // On one day 10:00 and 11:30 stay bare; from 31.01 to 01.02 both ends get day and month, over
  // New Year the year too.
  if (isSameDay(start, end)) return 'HH:mm';
  return isSameYear(start, end) ? 'HH:mm dd.MM' : 'HH:mm dd.MM.yyyy';
}
