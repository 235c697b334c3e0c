import { getWallTimeOfDay, type WallClock } from '../dates/wall-clock';
import { type Instant, readWallClock, toEpochMs, toIsoDateTime, writeWallClock } from '../dates/zoned-dates';
import type { EventRecord } from '../events/event-record';
import { createEndFinder } from '../recurrence/create-end-finder';
import { getSeriesTimezone, toSeriesDay } from '../recurrence/schedule';

export type Times = Pick<EventRecord, 'from' | 'to' | 'fullDay'>;

/** The event on another day by its own clocks: at the same time of day and of the same length. */
export function placeOnDay(event: Times, day: WallClock, timezone: string): Omit<Times, 'fullDay'> {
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

/** When one of its times takes place, as the series has it: one that ends after midnight, or lasts for days, still does. */
export function getUsualTimes(series: Times, occurrence: Instant, timezone: string): Omit<Times, 'fullDay'> {
  return placeOnDay(series, toSeriesDay(occurrence, series, timezone), timezone);
}
