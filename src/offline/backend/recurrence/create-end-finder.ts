import { fromWallClock, toWallClock } from '../dates/wall-clock';
import { readWallClock, toEpochMs, toIsoDateTime, writeWallClock } from '../dates/zoned-dates';
import { getSeriesTimezone, type Series } from './schedule';

/**
 * Gives the end of the event if it starts then. Its length is meant by the clocks: a night shift from 20:00 to 08:00 also
 * ends at eight when they change in that night, and after it when the series has begun there.
 */
export function createEndFinder(event: Pick<Series, 'from' | 'to' | 'fullDay'>, timezone: string) {
  const eventTimezone = getSeriesTimezone(event, timezone);
  const [from, to] = [toEpochMs(event.from), toEpochMs(event.to)];
  const length = readWallClock(event.to, eventTimezone) - toWallClock(from, eventTimezone);
  // In the hour that the clocks show twice, an event may seem to end before it starts.
  const isShown = length > 0;
  const getClock = (start: number) => toWallClock(start, eventTimezone) + length;
  return {
    getEnd: (start: number) => (isShown ? fromWallClock(getClock(start), eventTimezone) : start + to - from),
    /** Of an end in the hour that the clocks skip it tells when it is meant. */
    writeEnd: (start: number) =>
      isShown
        ? writeWallClock(getClock(start), eventTimezone)
        : toIsoDateTime(start + to - from, eventTimezone),
  };
}
