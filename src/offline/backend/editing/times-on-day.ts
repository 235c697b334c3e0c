import {
  type Instant,
  toEpochMs,
  toIsoDateTime,
  toWallClockOnDay,
  writeWallClock,
} from '../dates/zoned-dates';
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
  const wallClock = toWallClockOnDay(
    occurrence,
    event.from,
    eventTimezone,
    getSeriesTimezone(series, timezone),
  );
  const from = writeWallClock(wallClock, eventTimezone);
  const end = toEpochMs(from) + toEpochMs(event.to) - toEpochMs(event.from);
  return { from: event.fullDay ? toIsoDateTime(from, timezone) : from, to: toIsoDateTime(end, timezone) };
}
