import { EVENTS_POLL_INTERVAL } from '@/config/constants';
import { type Interval, isIntervalInside } from '@/foundation/dates';

/** When each range last came from the network, so that paging back and forth does not ask again. */
const loadedRanges = new Map<string, Interval<number> & { loadedAt: number }>();

export function isRangeFresh(range: Interval<number>): boolean {
  return [...loadedRanges.values()].some(
    (loaded) => isIntervalInside(loaded, range) && Date.now() - loaded.loadedAt < EVENTS_POLL_INTERVAL,
  );
}

export function markRangeLoaded({ from, to }: Interval<number>): void {
  loadedRanges.set(`${from}-${to}`, { from, to, loadedAt: Date.now() });
}
