import { createTurns } from '@/foundation/async';
import type { withWebLock } from './with-web-lock';

export type WithLock = typeof withWebLock;

/** Named locks among the callers of the answered function, for where the platform has none. */
export function createLocalLocks(): WithLock {
  const turns = createTurns<string>();
  return async (name, work, { ifAvailable } = {}) =>
    ifAvailable && turns.isTaken(name) ? null : turns.take(name, work);
}
