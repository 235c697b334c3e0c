import type { GlobalAction } from '../global-action';
import type { Unsubscribe } from '../subject';

type HeldRun = Pick<GlobalAction, 'abort'>;

const holderCounts = new WeakMap<HeldRun, number>();

/**
 * Keeps a run going while a mounted component waits for it. The abort comes one task after the last one went away: a
 * component that React mounts twice, as it does in development, still finds its run.
 */
export function holdRun(run: HeldRun): Unsubscribe {
  holderCounts.set(run, (holderCounts.get(run) ?? 0) + 1);
  return () => {
    holderCounts.set(run, (holderCounts.get(run) ?? 0) - 1);
    setTimeout(() => {
      if (holderCounts.get(run) === 0) run.abort(new Error('Unmount'));
    }, 0);
  };
}
