import { toEpochMs } from '../dates/zoned-dates';
import { buildSchedule, CLOCKS_APART_MS, type Series } from './schedule';

/** How many times a series still comes from then on, exceptions included; null when it does not count them. */
export function getRemainingCount(series: Series, from: number, timezone: string): number | null {
  const { recurrence } = series;
  if (!recurrence?.count) return null;
  const everyTime = { ...series, recurrence: { ...recurrence, exdates: [] } };
  const passed = buildSchedule(everyTime, timezone).between(
    toEpochMs(series.from),
    from - CLOCKS_APART_MS,
  ).length;
  return Math.max(0, recurrence.count - passed);
}
