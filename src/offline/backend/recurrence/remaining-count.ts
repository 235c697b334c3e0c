import { toEpochMs } from '../dates/zoned-dates';
import { buildSchedule, CLOCKS_APART_MS, type Series, withoutExceptions } from './schedule';

/** How many times a series still comes from then on, exceptions included; null when it does not count them. */
export function getRemainingCount(series: Series, from: number, timezone: string): number | null {
  const count = series.recurrence?.count;
  if (!count) return null;
  const everyTime = buildSchedule(withoutExceptions(series), timezone);
  const passed = everyTime.between(toEpochMs(series.from), from - CLOCKS_APART_MS).length;
  return Math.max(0, count - passed);
}
