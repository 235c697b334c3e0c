import { fromWallClock, getWallTimeOfDay, startOfWallDay, type WallClock } from '../dates/wall-clock';
import { readWallClock, toIsoDateTime } from '../dates/zoned-dates';
import { getSeriesTimezone, type Series, toUntil } from './schedule';

function getStartTimeOfDay(series: Series, timezone: string): number {
  return getWallTimeOfDay(readWallClock(series.from, getSeriesTimezone(series, timezone)));
}

/** The last day on which the series may have an occurrence. */
function getLastDay(series: Series, timezone: string): number | null {
  const until = toUntil(series, timezone);
  return until === null ? null : startOfWallDay(until - getStartTimeOfDay(series, timezone));
}

/**
 * The end that a series needs at another time of day, and on other days if it moves there. Many end at the very minute
 * at which their last occurrence starts, and would lose it by starting later.
 */
export function keepLastDay(
  series: Series,
  times: Pick<Series, 'from' | 'fullDay'>,
  timezone: string,
  moveDay = (day: WallClock) => day,
): string | null | undefined {
  const moved = { ...series, ...times };
  const lastDay = getLastDay(series, timezone);
  const newLastDay = lastDay === null ? null : moveDay(lastDay);
  if (newLastDay === null || newLastDay === getLastDay(moved, timezone)) return series.recurrence?.until;
  const lastStart = newLastDay + getStartTimeOfDay(moved, timezone);
  return toIsoDateTime(fromWallClock(lastStart, getSeriesTimezone(moved, timezone)), timezone);
}
