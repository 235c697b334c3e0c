import { useEffect } from 'react';
import { onRetryTime, useIsOffline } from '@/client/network';
import { useLatestCallback } from '@/foundation/state/react';

/** Once the network is known to be gone the phone answers what it can, and later the server the rest. */
export function useAskAgain(hasFailed: boolean, ask: () => void): void {
  const isOffline = useIsOffline();
  const askAgain = useLatestCallback(ask);
  useEffect(() => {
    if (!hasFailed) return;
    if (isOffline) askAgain();
    return onRetryTime(askAgain);
  }, [hasFailed, isOffline, askAgain]);
}
