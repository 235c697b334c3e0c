/*
 * Turns the fetched events into the lists the week draws: normalized, rid of copies if the flag is
 * on, filtered, then split into full-day and timed.
 */
import { type DisplayEvent, normalizeEvent, splitFullDayEvents } from '@/client/models';
import type { GridEventData } from '@/components/views/grid';
import { EVENTS_DEDUPLICATION_ENABLED } from '@/config/constants';
import { deduplicateEvents } from './deduplicate-events';

interface WeekEventsSource {
  events: readonly DisplayEvent[];
  /** Uids. */
  hiddenCalendars: readonly string[];
  activeEventUri?: string;
}

export interface WeekEventLists {
  inDayEvents: GridEventData[];
  fullDayEvents: GridEventData[];
  /** With the hidden ones and the copies. */
  allEvents: GridEventData[];
}

export function prepareWeekEvents({
  events,
  hiddenCalendars,
  activeEventUri,
}: WeekEventsSource): WeekEventLists {
  const allEvents = events.map((event) => normalizeEvent(event));
  // Copies are looked for before the filter, so those in hidden calendars are reported too.
  // Without an activeEventUri the first condition drops nothing.
  const shown = (EVENTS_DEDUPLICATION_ENABLED ? deduplicateEvents(allEvents) : allEvents).filter(
    ({ uri, calendar }) => uri !== activeEventUri && !hiddenCalendars.includes(calendar.uid),
  );
  return { ...splitFullDayEvents(shown), allEvents };
}
