import { useEffect, useRef } from 'react';
import { useLatestCallback } from '@/foundation/state/react';
import { useVisit } from '@/navigation';

/** For a step that comes late, such as leaving a screen after a request: whoever has gone on is left alone. */
export function useWhileMounted<Args extends unknown[]>(
  callback: (...args: Args) => void,
): (...args: Args) => void {
  const isMounted = useRef(false);
  // A screen that is being left stays for a moment, and a second step back would leave the next one, too.
  const visit = useVisit();

  useEffect(() => {
    isMounted.current = true;
    return () => {
      isMounted.current = false;
    };
  }, []);

  return useLatestCallback((...args: Args) => {
    if (isMounted.current && visit.isShown()) callback(...args);
  });
}
