import { startOfDay } from 'date-fns';
import { addMonthsApprox, subMonthsApprox } from '@/foundation/dates';
import type { PrecacheSettings, SyncBound } from '../meta/meta-service';

export interface DateInterval {
  from: Date;
  to: Date;
}

/** How far the local copy reaches. Counted from the first, a month ahead would be over on the 30th. */
export function getMaxSyncBound(settings: PrecacheSettings, now: number): SyncBound {
  const today = startOfDay(now);
  return {
    past: subMonthsApprox(today, settings.precachePastOffset).getTime(),
    future: addMonthsApprox(today, settings.precacheFutureOffset).getTime(),
  };
}

/** From what is covered out to the bound, forward and backward in turn: the nearest days come first. */
export function getIntervalSteps(starts: SyncBound, bound: SyncBound, step: number): DateInterval[] {
  const steps: DateInterval[] = [];
  let { past, future } = starts;
  while (future < bound.future || past > bound.past) {
    if (future < bound.future) {
      const to = Math.min(bound.future, addMonthsApprox(new Date(future), step).getTime());
      steps.push({ from: new Date(future), to: new Date(to) });
      future = to;
    }
    if (past > bound.past) {
      const from = Math.max(bound.past, subMonthsApprox(new Date(past), step).getTime());
      steps.push({ from: new Date(from), to: new Date(past) });
      past = from;
    }
  }
  return steps;
}
