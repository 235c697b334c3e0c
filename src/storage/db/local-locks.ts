import { noop } from '@/foundation/functions';
import type { withWebLock } from './with-web-lock';

export type WithLock = typeof withWebLock;

/** Named locks among the callers of the answered function, for where the platform has none. */
export function createLocalLocks(): WithLock {
  const lastTurns = new Map<string, Promise<void>>();

  return async (name, work, { ifAvailable } = {}) => {
    const before = lastTurns.get(name);
    if (before && ifAvailable) return null;
    const result = Promise.resolve(before).then(work);
    const turn = result.then(noop, noop);
    lastTurns.set(name, turn);
    try {
      return await result;
    } finally {
      if (lastTurns.get(name) === turn) lastTurns.delete(name);
    }
  };
}
