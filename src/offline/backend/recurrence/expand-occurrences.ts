import { type Interval, MS_IN_DAY, MS_IN_MINUTE } from '@/foundation/dates';
import { type Instant, toEpochMs } from '../dates/zoned-dates';
import { createEndFinder } from './create-end-finder';
import { toRuleInterval } from './day-rule';
import { normalizeFreq } from './normalize-recurrence';
import { LONGEST_PERIOD_DAYS } from './period';
import { buildSchedule, CLOCKS_APART_MS, LONGEST_PAUSE_MS, type Series } from './schedule';

const MAX_OCCURRENCES = 1000;

/** So many of a series may still be running: a daily event that lasts for years would fill every day with itself. */
const MAX_RUNNING = 10;

/** Whole minutes from start to end. */
export function durationMinutes({ from, to }: Pick<Series, 'from' | 'to'>): number {
  return Math.trunc((toEpochMs(to) - toEpochMs(from)) / MS_IN_MINUTE);
}

function getLongestRepeatMs({ recurrence }: Series): number {
  if (!recurrence) return 0;
  return (
    toRuleInterval(recurrence.interval) * LONGEST_PERIOD_DAYS[normalizeFreq(recurrence.freq)] * MS_IN_DAY
  );
}

/** Events that only touch at their ends do not overlap; one without length lies in the interval up to its ends. */
export function isInInterval(start: number, end: number, from: number, to: number): boolean {
  return (start < to && end > from) || (start >= from && end <= to);
}

interface ExpandOptions<T> {
  interval: Interval<Instant>;
  /** How many results to give. */
  limit?: number;
  /** How many occurrences to look at, filtered ones included. */
  take?: number;
  /** Gets the start of an occurrence. */
  filter?: (start: number) => boolean;
  transform: (start: number) => T;
  timezone: string;
}

/** The occurrences of a series that the interval touches, in time order. */
export function expandOccurrences<T>(series: Series, options: ExpandOptions<T>): T[] {
  const { interval, limit = MAX_OCCURRENCES, take = MAX_OCCURRENCES, filter, transform, timezone } = options;
  const from = toEpochMs(interval.from);
  const to = toEpochMs(interval.to);
  const duration = durationMinutes(series) * MS_IN_MINUTE;
  // What is still running when the interval begins started less than one length before, or a little more if the clocks
  // have changed since. Otherwise the first one is over.
  const reach = duration && Math.min(duration + CLOCKS_APART_MS, MAX_RUNNING * getLongestRepeatMs(series));
  const earliestStart = reach > 0 ? from - reach + 1 : from;
  const starts = buildSchedule(series, timezone).between(earliestStart, to, take + 1);
  const runningCount = starts.filter((start) => start < from).length;

  const { getEnd } = createEndFinder(series, timezone);
  const results: T[] = [];
  for (const start of starts.slice(Math.max(0, runningCount - MAX_RUNNING))) {
    if (results.length >= limit) break;
    if (isInInterval(start, getEnd(start), from, to) && (!filter || filter(start))) {
      results.push(transform(start));
    }
  }
  return results;
}

export function hasOccurrenceInInterval(
  series: Series,
  interval: Interval<Instant>,
  timezone: string,
  filter?: (start: number) => boolean,
): boolean {
  const transform = () => true;
  return expandOccurrences(series, { interval, limit: 1, filter, transform, timezone }).length > 0;
}

/** Whether an occurrence starts exactly then. */
export function occursAt(series: Series, instant: Instant, timezone: string): boolean {
  const start = toEpochMs(instant);
  return buildSchedule(series, timezone).between(start, start, 1).length > 0;
}

/** False for a series whose every occurrence was taken out, or whose rule never comes true. */
export function hasAnyOccurrence(series: Series, timezone: string): boolean {
  const start = toEpochMs(series.from);
  return buildSchedule(series, timezone).between(start, start + LONGEST_PAUSE_MS, 1).length > 0;
}
