export interface StopwatchReading {
  start: number;
  stop: number;
  duration: number;
}

/** Starts now; every call of the answered function reads the milliseconds since then. */
export function createStopwatch(): () => StopwatchReading {
  const start = performance.now();
  return () => {
    const stop = performance.now();
    return { start, stop, duration: stop - start };
  };
}
