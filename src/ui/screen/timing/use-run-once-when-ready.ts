import { useCallback, useEffect, useRef } from 'react';

const areAllTruthy = (values: readonly unknown[]) => values.every(Boolean);

/** Gives a function after which the callback may run once more. */
export function useRunOnceWhenReady(
  callback: () => void,
  deps: readonly unknown[] = [],
  isReady: (deps: readonly unknown[]) => boolean = areAllTruthy,
): () => void {
  const hasRun = useRef(false);
  useEffect(() => {
    if (hasRun.current || !isReady(deps)) return;
    hasRun.current = true;
    callback();
    // biome-ignore lint/correctness/useExhaustiveDependencies: the caller names the dependencies
  }, deps);
  return useCallback(() => {
    hasRun.current = false;
  }, []);
}
