/*
 * Words the event's time for the planner's header, choosing the form by whether it fits in one
 * day.
 */
import { isSameDay } from 'date-fns';
import { type DateTimeRange, formatTime, getLocalEnd, getLocalStart } from '@/components/form-model';
import { formatDateRangeText, formatDayMonth, formatEventDateTimeRange } from '@/config/date-texts';

/** "30 марта, 10:00–18:00"; over several days both ends have theirs. */
export function describeTime(range: DateTimeRange): string {
  // Whole days end at an exclusive midnight: 30 March to 2 April reads as 30 марта — 1 апреля.
  const [start, end] = [getLocalStart(range), getLocalEnd(range)];
  if (!isSameDay(start, end)) {
    return range.fullDay ? formatDateRangeText(start, end) : formatEventDateTimeRange(range);
  }
  const day = formatDayMonth(start);
  return range.fullDay ? day : `${day}, ${formatTime(start)}–${formatTime(end)}`;
}
