import { type EffectCallback, useEffect, useRef } from 'react';

/** An effect for changes alone: it first runs after the render in which all of `readiness` was truthy. */
export function useSkipFirstEffect(
  effect: EffectCallback,
  deps: readonly unknown[],
  readiness: readonly unknown[] = [],
): void {
  const wasReady = useRef(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller names the dependencies
  useEffect(() => {
    if (wasReady.current) return effect();
    wasReady.current = readiness.every(Boolean);
    return undefined;
  }, [...deps, ...readiness]);
}
