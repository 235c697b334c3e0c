import { createOpenPromise } from '@/foundation/async';
import { noop } from '@/foundation/functions';

/** What senders and listeners use of the registered service worker. */
export interface ActiveWorker extends EventTarget {
  readonly active: Promise<unknown>;
  readonly controlling: Promise<unknown>;
  messageSW: (message: object) => Promise<unknown>;
}

const activeWorker = createOpenPromise<ActiveWorker>();

/** Pending until the service worker is registered, for ever when it never is. */
export function getActiveWorker(): Promise<ActiveWorker> {
  return activeWorker.promise;
}

export function resolveActiveWorker(worker: ActiveWorker): void {
  activeWorker.resolve(worker);
}

export function rejectActiveWorker(error: unknown): void {
  // The registration reports its failure itself; nobody may be waiting here yet.
  activeWorker.promise.catch(noop);
  activeWorker.reject(error);
}
