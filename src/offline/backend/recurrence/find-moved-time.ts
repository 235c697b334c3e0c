import { MS_IN_DAY, SAME_NIGHT_MS } from '@/foundation/dates';
import { type Instant, toEpochMs } from '../dates/zoned-dates';
import { occursAt } from './expand-occurrences';
import { buildSchedule, findStartOnDay, type Series, toClockDay, toSeriesDay } from './schedule';

/** In a yearly series, too, the next time and the one before are not farther away. */
const REACH_MS = 2 * 366 * MS_IN_DAY;

/** With those that were taken out, and as if it went on: else the neighbours of a deleted time would pass for it. */
export const toEndless = <S extends Series>(series: S): S => ({
  ...series,
  recurrence: series.recurrence && { ...series.recurrence, count: null, until: null, exdates: [] },
});

/** Beyond the middle between two times it may have been either of them. */
export function findNearest(series: Series, former: number, timezone: string): number | undefined {
  const [nearest = former, next = nearest] = buildSchedule(series, timezone)
    .between(former - REACH_MS, former + REACH_MS)
    .sort((a, b) => Math.abs(a - former) - Math.abs(b - former));
  const isSure = 2 * Math.abs(nearest - former) < Math.abs(next - nearest);
  return isSure ? nearest : undefined;
}

/**
 * The first time tells how far the series was moved: a Monday has become the Friday after it, although the one before is
 * nearer. Nothing when that day was another time's, as when each week has become each month.
 */
function followSeries(series: Series, known: Series, former: number, timezone: string): number | undefined {
  const distance = toEpochMs(series.from) - toEpochMs(known.from);
  const moved = findNearest(series, former + distance, timezone);
  // On the day of another one, that may be the one, and this the first, which was taken out.
  if (moved === undefined || findStartOnDay(known, moved, timezone) !== undefined) return undefined;
  const origin = findNearest(known, moved - distance, timezone);
  const toDay = (start: number) => toSeriesDay(start, known, timezone);
  return origin !== undefined && toDay(origin) === toDay(former) ? moved : undefined;
}

/** All nights move over midnight together. By its day, each would pass for the one before or after. */
function followNight(series: Series, known: Series, former: number, timezone: string): number | undefined {
  const distance = toEpochMs(series.from) - toEpochMs(known.from);
  const toDay = (start: number) => toClockDay(start, series, timezone);
  const isOverMidnight = Math.abs(distance) < SAME_NIGHT_MS && toDay(former + distance) !== toDay(former);
  // Others may have moved it several times, and what is known be older than the time's name.
  const isNamedThen = occursAt(known, former, timezone);
  return isOverMidnight && isNamedThen ? findStartOnDay(series, former + distance, timezone) : undefined;
}

/**
 * A series that was moved calls its times by other names. Gives the start that a time has now; nothing for one that was
 * taken out, or that the series has lost with its end. It is surer with the series as it was `known` before.
 */
export function findMovedTime(
  series: Series,
  recurrenceID: Instant,
  timezone: string,
  known?: Series | null,
): string | undefined {
  if (!series.recurrence) return undefined;
  const former = toEpochMs(recurrenceID);
  const endless = toEndless(series);
  const before = known && toEndless(known);
  const isKnown = before && findStartOnDay(before, former, timezone) !== undefined;
  const moved =
    (isKnown ? followNight(endless, before, former, timezone) : undefined) ??
    findStartOnDay(endless, former, timezone) ??
    (isKnown ? followSeries(endless, before, former, timezone) : findNearest(endless, former, timezone));
  const isThere = moved !== undefined && occursAt(series, moved, timezone);
  return isThere ? new Date(moved).toISOString() : undefined;
}
