import { type DebouncedFunction, debounce } from 'es-toolkit';
import { useEffect, useMemo } from 'react';
import { useLatestCallback } from '@/foundation/state/react';

/** Calls the latest `callback` once the calls have paused, and never after the screen has gone. */
export function useDebouncedCallback<Args extends unknown[]>(
  callback: (...args: Args) => void,
  pauseMs: number,
): DebouncedFunction<(...args: Args) => void> {
  const latest = useLatestCallback(callback);
  const debounced = useMemo(() => debounce(latest, pauseMs), [latest, pauseMs]);
  useEffect(() => debounced.cancel, [debounced]);
  return debounced;
}
