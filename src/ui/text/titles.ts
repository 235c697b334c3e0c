/*
 * Turns raw titles of calendars and events into text to show, with a placeholder for missing ones.
 */
import { formatMessage } from '@/foundation/messages';
import { toShownLine } from '@/foundation/text';

/** What stands in for a missing title. */
const untitledTexts = {
  CALENDAR_UNTITLED: formatMessage({ id: 'PZkEDQ==', defaultMessage: 'Без названия' }),
  EVENT_UNTITLED: formatMessage({ id: 'JUyMtQ==', defaultMessage: 'Без названия' }),
} as const;

type Title = string | null | undefined;

export function getCalendarTitle(title: Title): string {
  // With || rather than ??, a title of spaces, trimmed to '', gets the placeholder too.
  return toShownLine(title?.trim() || untitledTexts.CALENDAR_UNTITLED);
}

export function getEventTitle(title: Title): string {
  return title?.trim() || untitledTexts.EVENT_UNTITLED;
}
