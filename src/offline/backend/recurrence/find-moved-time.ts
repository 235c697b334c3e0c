import { MS_IN_DAY } from '@/foundation/dates';
import { type Instant, toEpochMs } from '../dates/zoned-dates';
import { occursAt } from './expand-occurrences';
import { buildSchedule, findStartOnDay, type Series } from './schedule';

/** In a yearly series, too, the next time and the one before are not farther away. */
const REACH_MS = 2 * 366 * MS_IN_DAY;

/** Beyond the middle between two times it may have been either of them. */
function findNearest(series: Series, former: number, timezone: string): number | undefined {
  const [nearest = former, next = nearest] = buildSchedule(series, timezone)
    .between(former - REACH_MS, former + REACH_MS)
    .sort((a, b) => Math.abs(a - former) - Math.abs(b - former));
  const isSure = 2 * Math.abs(nearest - former) < Math.abs(next - nearest);
  return isSure ? nearest : undefined;
}

/**
 * A series that was moved calls its times by other names. Gives the start that a time has now; nothing for one that was not
 * moved, that was taken out, or that the series has lost with its end.
 */
export function findMovedTime(series: Series, recurrenceID: Instant, timezone: string): string | undefined {
  if (!series.recurrence) return undefined;
  const former = toEpochMs(recurrenceID);
  // With those that were taken out, and as if it went on: else the neighbours of a deleted time would pass for it.
  const endless = { ...series, recurrence: { ...series.recurrence, count: null, until: null, exdates: [] } };
  const moved = findStartOnDay(endless, former, timezone) ?? findNearest(endless, former, timezone);
  const isThere = moved !== undefined && moved !== former && occursAt(series, moved, timezone);
  return isThere ? new Date(moved).toISOString() : undefined;
}

/**
 * For a time that nobody knows by its name any more: asks for it by the one that it has now. Where it is gone, there is only
 * the series.
 */
export async function askForMovedTime<E extends Series>(
  recurrenceID: string,
  timezone: string,
  ask: (recurrenceID: string | null) => Promise<E | null | undefined>,
): Promise<E | null | undefined> {
  const series = await ask(null);
  const moved = series && findMovedTime(series, recurrenceID, timezone);
  return moved ? ask(moved) : series;
}
