import { useState } from 'react';

/** Does what a tap asks for, unless the last tap's work is still being done. */
export function useSingleRun(): [isRunning: boolean, run: (work: () => unknown) => Promise<void>] {
  const [isRunning, setIsRunning] = useState(false);
  async function run(work: () => unknown): Promise<void> {
    if (isRunning) return;
    setIsRunning(true);
    try {
      await work();
    } finally {
      setIsRunning(false);
    }
  }
  return [isRunning, run];
}
