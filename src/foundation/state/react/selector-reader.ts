import { anyOf } from '../any-of';
import type { GlobalStateSelector, WatchableState } from '../global-state-selector';
import type { Unsubscribe } from '../subject';

export interface SelectorReader<T> {
  read(): T;
  subscribe(listener: () => void): Unsubscribe;
}

/**
 * Calls a selector once for each change of its states. React asks for the value far more often, and a selector that
 * builds a new list each time would make it draw for ever.
 */
export function createSelectorReader<T>(selector: GlobalStateSelector<T>): SelectorReader<T> {
  const states = getStates(selector);
  let seenCount = -1;
  let value: T;
  return {
    read() {
      const count = states.reduce((sum, state) => sum + state.getChangeCount(), 0);
      if (count !== seenCount) {
        seenCount = count;
        value = selector();
      }
      return value;
    },
    subscribe: anyOf(...states).subscribe,
  };
}

function getStates({ state, deps }: GlobalStateSelector<unknown>): WatchableState[] {
  const states = (deps ?? []).map((dependency) => dependency.state);
  return [...new Set([state, ...states])].filter((entry) => entry !== undefined);
}
