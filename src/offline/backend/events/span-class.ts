import { MS_IN_DAY } from '@/foundation/dates';

/*
 * An interval also has to find what began before it and still goes on. How far back to look depends on the
 * longest event, and one parental leave would make every query read years. So events are sorted by how long they
 * go on, and each class is searched only as far back as it can reach.
 */

export const SPAN_CLASSES = [2, 32, 512, Number.POSITIVE_INFINITY].map((days, spanClass) => ({
  spanClass,
  longestMs: days * MS_IN_DAY,
}));

export function toSpanClass(lengthMs: number): number {
  return SPAN_CLASSES.filter(({ longestMs }) => lengthMs > longestMs).length;
}
