import type { EventRecord } from '../events/event-record';
import { type Series, toSeriesDay } from './schedule';

/**
 * Gives the override that speaks for a time of the series. By day, not to the second: it may name a start that the series
 * had before it got another hour.
 */
export function createOverrideFinder(
  series: Pick<Series, 'from' | 'fullDay'>,
  overrides: readonly EventRecord[],
  timezone: string,
): (start: number) => EventRecord | undefined {
  if (overrides.length === 0) return () => undefined;
  const toDay = (start: number) => toSeriesDay(start, series, timezone);
  const byDay = new Map(overrides.map((override) => [toDay(override.recurrenceIdTs), override]));
  return (start) => byDay.get(toDay(start));
}
