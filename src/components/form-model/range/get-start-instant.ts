import { toUserZoneIfEnabled } from '@/ui/view-state';
import { type DateTimeRange, getLocalStart } from './date-time-range';

/** When the event really starts: the form holds the user's wall clock, and whole days by their dates alone. */
export function getStartInstant(range: Pick<DateTimeRange, 'from' | 'fullDay'>, timezone?: string): Date {
  return toUserZoneIfEnabled(getLocalStart(range), timezone);
}
