import { USE_USER_TIMEZONE_FOR_EVENTS_CACHE_KEYS } from '@/config/constants';
import { getUserTimezone } from '@/config/user-time';
import { type DateValue, ensureDate } from '@/foundation/dates';

interface EventReference {
  uid?: string;
  recurrenceID?: DateValue | null;
  calendar?: { uid?: string } | null;
}

/**
 * The key of an event in the normalised cache: a series and each of its occurrences have their own, and so has the
 * same occurrence in another calendar.
 */
export function getEventCacheId({ uid, recurrenceID, calendar }: EventReference): string {
  const parts = [
    uid,
    recurrenceID && toIsoText(recurrenceID),
    calendar?.uid,
    USE_USER_TIMEZONE_FOR_EVENTS_CACHE_KEYS && getUserTimezone(),
  ];
  return parts.filter(Boolean).join('/');
}

/** The same instant comes with different offsets. A text that is no date says nothing about the occurrence. */
function toIsoText(value: DateValue): string {
  const date = ensureDate(value);
  return Number.isNaN(date.getTime()) ? '' : date.toISOString();
}
