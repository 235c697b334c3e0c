import { useEffect, useState } from 'react';

export interface Timers {
  /** Replaces the timer of that name. */
  start: (name: string, delayMs: number, call: () => void) => void;
  stop: (name: string) => void;
}

/** Timers that end with their component. They stay the same object. */
export function useTimers(): Timers {
  const [timers] = useState(createTimers);
  useEffect(() => timers.stopAll, [timers]);
  return timers;
}

function createTimers() {
  // Made when first needed: lists hold many controls, and few of them are ever pressed.
  let running: Map<string, number> | undefined;
  const stop = (name: string) => window.clearTimeout(running?.get(name));
  return {
    stop,
    start: (name: string, delayMs: number, call: () => void) => {
      stop(name);
      running ??= new Map();
      running.set(name, window.setTimeout(call, delayMs));
    },
    stopAll: () => {
      for (const timer of running?.values() ?? []) window.clearTimeout(timer);
    },
  };
}
