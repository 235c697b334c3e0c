/*
 * Builds a plain-text summary of an event from its title, place and time, joined with the shared
 * line separator.
 */
import { SHOW_EVENT_LOCATION_IN_TITLE } from '@/config/constants';
import { formatEventDateTimeRange, formatShortDate } from '@/config/date-texts';
import { fullDayToLocalDate, type Interval } from '@/foundation/dates';
import { NEWLINE } from '@/foundation/messages';
import { getEventTitle } from '@/ui/text';

interface SharedEvent extends Interval {
  title?: string | null;
  fullDay?: boolean | null;
  location?: { description?: string | null } | null;
}

/**
 * An event in a few lines: what, where, when.
 * @public
 */
export function getEventShareText(event: SharedEvent): string {
  const place = SHOW_EVENT_LOCATION_IN_TITLE && event.location?.description;
  // A full-day event shows just the day of `from`, turned into a local date before it is
  // formatted.
  const time = event.fullDay
    ? formatShortDate(fullDayToLocalDate(event.from))
    : formatEventDateTimeRange(event);
  // A missing place, or `false` from the flag, is dropped here and leaves no blank line.
  return [getEventTitle(event.title), place, time].filter(Boolean).join(NEWLINE);
}
