import { type Interval, isIntervalInside } from '@/foundation/dates';
import { collectRootFields } from '@/offline/backend/operations';
import type { ScreenQuery } from './show-on-screens';

/** Nothing when it is not about the events of a time. */
function getInterval({ query, variables }: ScreenQuery): Interval<number> | undefined {
  if (!variables || !collectRootFields({ query }).has('events')) return undefined;
  return { from: Date.parse(variables.from), to: Date.parse(variables.to) };
}

/**
 * The times whose events a screen has had from the server, and the local copy has not yet: until it has, it would take
 * back what was shown.
 */
export class ShownAnswers {
  private intervals: Interval<number>[] = [];

  add(question: ScreenQuery): void {
    const shown = getInterval(question);
    if (shown) this.intervals.push(shown);
  }

  isAheadOfCopy(question: ScreenQuery): boolean {
    const asked = getInterval(question);
    return asked !== undefined && this.intervals.some(({ from, to }) => from < asked.to && asked.from < to);
  }

  /** The copy has that answer now; after a sync, all of them. */
  settle(stored?: ScreenQuery): void {
    const settled = stored && getInterval(stored);
    this.intervals = settled ? this.intervals.filter((shown) => !isIntervalInside(settled, shown)) : [];
  }
}
