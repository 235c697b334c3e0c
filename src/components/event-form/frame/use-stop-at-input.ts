import { useEffect } from 'react';
import { listen } from '@/foundation/functions';
import { useLatestCallback } from '@/foundation/state/react';

/** For a save that waits for something. Whoever types on is not done yet, and it would go in the middle of a word. */
export function useStopAtInput(isWaiting: boolean, stop: () => void): void {
  const handleInput = useLatestCallback(stop);
  useEffect(() => {
    if (isWaiting) return listen(document, 'input', handleInput);
  }, [isWaiting, handleInput]);
}
