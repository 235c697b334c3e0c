import { useEffect } from 'react';
import { useLatestCallback } from '@/foundation/state/react';

const RETRY_MS = 10_000;

/** For what an event's form cannot be saved without: it has no button to ask again. */
export function useAskingWhile(isMissing: boolean, ask: () => unknown): void {
  const askAgain = useLatestCallback(ask);
  useEffect(() => {
    if (!isMissing) return undefined;
    const timer = setInterval(askAgain, RETRY_MS);
    return () => clearInterval(timer);
  }, [isMissing, askAgain]);
}
