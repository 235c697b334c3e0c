import { useEffect, useMemo, useSyncExternalStore } from 'react';
import type { GlobalState } from '../global-state';
import type { GlobalStateSelector } from '../global-state-selector';
import { createSelectorReader } from './selector-reader';
import { useInitRef } from './use-init-ref';
import { useLatestRef } from './use-latest-ref';

export interface ValueChange<T> {
  prevValue: T;
  value: T;
}

/** The whole record and its `set`; the component draws again at every change. */
export function useGlobalState<S extends object>(
  state: GlobalState<S>,
): [state: Readonly<S>, set: GlobalState<S>['set']] {
  useSyncExternalStore(state.subscribe, state.getChangeCount, state.getChangeCount);
  return [state.get(), state.set];
}

/** The selected value; the component draws again when it changes. */
export function useGlobalStateSelector<T>(selector: GlobalStateSelector<T>): T {
  const { subscribe, read } = useMemo(() => createSelectorReader(selector), [selector]);
  return useSyncExternalStore(subscribe, read, read);
}

/** Reports each change of the selected value instead of drawing again. */
export function useChangeGlobalStateSelector<T>(
  selector: GlobalStateSelector<T>,
  onChange: (change: ValueChange<T>) => void,
): T {
  const reader = useMemo(() => createSelectorReader(selector), [selector]);
  const latestOnChange = useLatestRef(onChange);
  const reported = useInitRef(() => reader.read());

  useEffect(() => {
    function report(): void {
      const prevValue = reported.current;
      const value = reader.read();
      if (Object.is(prevValue, value)) return;
      reported.current = value;
      latestOnChange.current({ prevValue, value });
    }
    const unsubscribe = reader.subscribe(report);
    // The state may have changed since the component was drawn.
    report();
    return unsubscribe;
  }, [reader, reported, latestOnChange]);

  return reader.read();
}

/**
 * Both hooks for one selector: the value, and the report of its changes.
 * @public
 */
export function createHooksGlobalStateSelector<T>(
  selector: GlobalStateSelector<T>,
): [useValue: () => T, useChange: (onChange: (change: ValueChange<T>) => void) => T] {
  return [
    () => useGlobalStateSelector(selector),
    (onChange) => useChangeGlobalStateSelector(selector, onChange),
  ];
}
