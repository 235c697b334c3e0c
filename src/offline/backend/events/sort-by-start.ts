/** The events in time order; those that start together keep theirs. */
export function sortByStart<E extends { fromTs: number }>(events: readonly E[]): E[] {
  return [...events].sort((a, b) => a.fromTs - b.fromTs);
}
