import { useEffect, useRef } from 'react';

export interface Timers {
  /** Replaces the timer of that name. */
  start: (name: string, delayMs: number, call: () => void) => void;
  stop: (name: string) => void;
}

/** Timers that end with their component. */
export function useTimers(): Timers {
  const running = useRef<Map<string, number>>(undefined);
  useEffect(
    () => () => {
      for (const timer of running.current?.values() ?? []) window.clearTimeout(timer);
    },
    [],
  );

  const stop = (name: string) => window.clearTimeout(running.current?.get(name));
  return {
    stop,
    start: (name, delayMs, call) => {
      stop(name);
      running.current ??= new Map();
      running.current.set(name, window.setTimeout(call, delayMs));
    },
  };
}
