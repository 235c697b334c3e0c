/*
 * Provides a small observable value outside React and a hook that renders from it.
 */
import { useSyncExternalStore } from 'react';
import { createSubject, type Subscribable } from '@/foundation/state';

/** One observable value; calling it writes. */
export interface StateCell<T> extends Subscribable<T> {
  (value: T): void;
  readonly get: () => T;
}

export function createStateCell<T>(initial: T): StateCell<T> {
  const changes = createSubject<T>();
  let current = initial;

  function write(value: T): void {
    // Compares by identity, so an object changed in place notifies nobody; pass a new one.
    if (Object.is(value, current)) return;
    // Set before the dispatch, so that a listener calling `get` sees the new value.
    current = value;
    changes.dispatch(value);
  }
  return Object.assign(write, { get: () => current, subscribe: changes.subscribe });
}

export function useStateCell<T>(cell: Pick<StateCell<T>, 'get' | 'subscribe'>): T {
  return useSyncExternalStore(cell.subscribe, cell.get);
}
