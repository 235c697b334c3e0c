import { EVENTS_POLL_INTERVAL } from '@/config/constants';
import { type DayInterval, isDayInside } from '@/foundation/dates';

interface LoadedRange extends DayInterval {
  loadedAt: number;
}

/** When each range last came from the network, so that paging back and forth does not ask again. */
export function createLoadedRanges() {
  let ranges: readonly LoadedRange[] = [];
  const isRecent = ({ loadedAt }: LoadedRange) => Date.now() - loadedAt < EVENTS_POLL_INTERVAL;

  return {
    isFresh: ({ from, to }: DayInterval) =>
      ranges.some((range) => isDayInside(range, from) && isDayInside(range, to) && isRecent(range)),
    markLoaded({ from, to }: DayInterval): void {
      ranges = [...ranges.filter(isRecent), { from, to, loadedAt: Date.now() }];
    },
    forget(): void {
      ranges = [];
    },
  };
}
