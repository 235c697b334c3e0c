export interface Interval<T = Date> {
  from: T;
  to: T;
}

/** The date library's name for the same. */
export function toInterval<T>({ from, to }: Interval<T>): { start: T; end: T } {
  return { start: from, end: to };
}

/** The ends count as inside. */
export function isIntervalInside<T extends Date | number>(outer: Interval<T>, inner: Interval<T>): boolean {
  return [inner.from, inner.to].every((end) => outer.from <= end && end <= outer.to);
}
