import { useEffect, useState } from 'react';

/** Whether the flag has been up for that long without a break. */
export function useDelayedTrue(flag: boolean, delayMs: number): boolean {
  const [hasLasted, setHasLasted] = useState(false);
  useEffect(() => {
    if (!flag) return;
    const timer = setTimeout(() => setHasLasted(true), delayMs);
    return () => {
      clearTimeout(timer);
      setHasLasted(false);
    };
  }, [flag, delayMs]);
  return flag && hasLasted;
}
