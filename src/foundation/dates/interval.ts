/**
 * A span between two comparable ends, and the check that one encloses another.
 */
export interface Interval<T = Date> {
  from: T;
  to: T;
}

/** The ends count as inside. */
export function isIntervalInside<T extends Date | number>(outer: Interval<T>, inner: Interval<T>): boolean {
  return [inner.from, inner.to].every((end) => outer.from <= end && end <= outer.to);
}
