import { type Instant, toIsoDateTime, toTimestamp, withTimeOfDay } from '../dates/zoned-dates';
import type { EventRecord } from '../events/event-record';
import { getSeriesTimezone } from '../recurrence/schedule';

type Times = Pick<EventRecord, 'from' | 'to' | 'fullDay'>;

/**
 * Puts an event on the day of an occurrence: it keeps its time of day and its length, so one that ends after
 * midnight, or lasts for days, still does. The day is the one that the occurrence's own series counts by.
 */
export function getTimesOnDay(
  event: Times,
  occurrence: Instant,
  series: Pick<EventRecord, 'fullDay'>,
  timezone: string,
): Pick<EventRecord, 'from' | 'to'> {
  const eventTimezone = getSeriesTimezone(event, timezone);
  const start = withTimeOfDay(occurrence, event.from, eventTimezone, getSeriesTimezone(series, timezone));
  const end = start + toTimestamp(event.to) - toTimestamp(event.from);
  return { from: toIsoDateTime(start, timezone), to: toIsoDateTime(end, timezone) };
}
