import type { GlobalState } from './global-state';
import { isSameSelection } from './selector-equality';
import type { Subscribable } from './subject';

/** What the hooks need of the state behind a selector. */
export interface WatchableState extends Subscribable<unknown> {
  getChangeCount(): number;
}

/** Reads a part of a state; a result with the same content stays the same object. */
export interface GlobalStateSelector<T> {
  (): T;
  /** The state that the selector reads. */
  readonly state?: WatchableState;
  /** In place of one state: the selectors whose states it depends on. */
  readonly deps?: readonly GlobalStateSelector<unknown>[];
}

export function createGlobalStateSelector<S extends object, T>(
  state: GlobalState<S>,
  projection: (state: Readonly<S>) => T,
): GlobalStateSelector<T> & { readonly state: GlobalState<S> } {
  let result: T;
  function select(): T {
    const next = projection(state.get());
    if (!isSameSelection(result, next)) result = next;
    return result;
  }
  return Object.assign(select, { state });
}
