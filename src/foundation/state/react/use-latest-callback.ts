import { useCallback } from 'react';
import { useLatestRef } from './use-latest-ref';

/** One function for the life of the component; it calls the callback of the latest render. */
export function useLatestCallback<A extends readonly unknown[], R>(
  callback: (...args: A) => R,
): (...args: A) => R {
  const latest = useLatestRef(callback);
  return useCallback((...args: A) => latest.current(...args), [latest]);
}
