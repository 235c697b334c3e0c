import { getWallTimeOfDay, type WallClock } from '../dates/wall-clock';
import { type Instant, readWallClock, toEpochMs, toIsoDateTime, writeWallClock } from '../dates/zoned-dates';
import type { EventRecord } from '../events/event-record';
import { createEndFinder } from '../recurrence/create-end-finder';
import { getSeriesTimezone, toSeriesDay } from '../recurrence/schedule';

type Times = Pick<EventRecord, 'from' | 'to' | 'fullDay'>;

/** The event on another day by its own clocks: at the same time of day and of the same length. */
export function placeOnDay(event: Times, day: WallClock, timezone: string): Pick<EventRecord, 'from' | 'to'> {
  const eventTimezone = getSeriesTimezone(event, timezone);
  const from = writeWallClock(
    day + getWallTimeOfDay(readWallClock(event.from, eventTimezone)),
    eventTimezone,
  );
  const to = createEndFinder(event, timezone).writeEnd(toEpochMs(from));
  return event.fullDay
    ? { from: toIsoDateTime(from, timezone), to: toIsoDateTime(to, timezone) }
    : { from, to };
}

/**
 * Puts an event on the day of an occurrence: one that ends after midnight, or lasts for days, still does. The day is
 * the one that the occurrence's own series counts by.
 */
export function getTimesOnDay(
  event: Times,
  occurrence: Instant,
  series: Pick<EventRecord, 'fullDay'>,
  timezone: string,
): Pick<EventRecord, 'from' | 'to'> {
  return placeOnDay(event, toSeriesDay(occurrence, series, timezone), timezone);
}
