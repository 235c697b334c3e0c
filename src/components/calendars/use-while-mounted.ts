import { useEffect, useRef } from 'react';
import { useLatestCallback } from '@/foundation/state/react';

/** For leaving a screen after a request: whoever has left already must not be thrown off another one. */
export function useWhileMounted<Args extends unknown[]>(
  callback: (...args: Args) => void,
): (...args: Args) => void {
  const isMounted = useRef(false);

  useEffect(() => {
    isMounted.current = true;
    return () => {
      isMounted.current = false;
    };
  }, []);

  return useLatestCallback((...args: Args) => {
    if (isMounted.current) callback(...args);
  });
}
