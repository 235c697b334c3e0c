import type { Interval } from '@/foundation/dates';
import { hasKeys, isNumber } from '@/foundation/guards';

/** Ends in epoch milliseconds, both of them inside. */
export type TimeInterval = Interval<number>;

/** What was answered in full: of the named calendars, or of all when none are named. */
export interface FetchedInterval extends TimeInterval {
  calendars?: readonly string[];
}

/** False for ends that are no times, or in the wrong order. */
export function isValidInterval(value: unknown): value is TimeInterval {
  return hasKeys(value, 'from', 'to') && isNumber(value.from) && isNumber(value.to) && value.from <= value.to;
}

/** Joins the interval with all that touch it, were it by the next millisecond; the joined one comes last. */
export function mergeEventIntervals(
  intervals: readonly FetchedInterval[],
  added: FetchedInterval,
): FetchedInterval[] {
  const calendars = added.calendars?.join();
  const touches = (interval: FetchedInterval) =>
    interval.from <= added.to + 1 &&
    added.from <= interval.to + 1 &&
    interval.calendars?.join() === calendars;
  const joined = [added, ...intervals.filter(touches)];
  return [
    ...intervals.filter((interval) => !touches(interval)),
    {
      ...added,
      from: Math.min(...joined.map(({ from }) => from)),
      to: Math.max(...joined.map(({ to }) => to)),
    },
  ];
}
