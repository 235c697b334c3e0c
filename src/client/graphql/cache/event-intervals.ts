import type { Interval } from '@/foundation/dates';
import { hasKeys, isNumber } from '@/foundation/guards';

/** Ends in epoch milliseconds, both of them inside. */
export type TimeInterval = Interval<number>;

/** False for ends that are no times, or in the wrong order. */
export function isValidInterval(value: unknown): value is TimeInterval {
  return hasKeys(value, 'from', 'to') && isNumber(value.from) && isNumber(value.to) && value.from <= value.to;
}

/** Joins the interval with all that touch it, were it by the next millisecond; the joined one comes last. */
export function mergeEventIntervals(intervals: readonly TimeInterval[], added: TimeInterval): TimeInterval[] {
  const touches = ({ from, to }: TimeInterval) => from <= added.to + 1 && added.from <= to + 1;
  const joined = [added, ...intervals.filter(touches)];
  return [
    ...intervals.filter((interval) => !touches(interval)),
    {
      from: Math.min(...joined.map(({ from }) => from)),
      to: Math.max(...joined.map(({ to }) => to)),
    },
  ];
}
