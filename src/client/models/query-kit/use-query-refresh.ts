import { useEffect } from 'react';
import { useLatestCallback } from '@/foundation/state/react';
import { getPMTransport } from '@/ui/links';
import { EventBusMessage } from '@/ui/state';

interface Refresh {
  /** Zero for no polls. */
  pollIntervalMs: number;
  startPolling: (intervalMs: number) => void;
  stopPolling: () => void;
  /** The page has come back to the foreground. */
  onShown: () => void;
  /** The embedding page knows that events have changed. */
  onAsked: () => void;
}

/** When what a screen shows is fetched again without the user asking. A hidden page asks nothing. */
export function useQueryRefresh({ pollIntervalMs, startPolling, stopPolling, ...handlers }: Refresh): void {
  const onShown = useLatestCallback(handlers.onShown);
  const onAsked = useLatestCallback(handlers.onAsked);

  useEffect(() => {
    const decidePolling = (isVisible: boolean) =>
      isVisible && pollIntervalMs ? startPolling(pollIntervalMs) : stopPolling();
    function followVisibility(): void {
      decidePolling(!document.hidden);
      if (!document.hidden) onShown();
    }
    decidePolling(true);
    document.addEventListener('visibilitychange', followVisibility);
    return () => {
      document.removeEventListener('visibilitychange', followVisibility);
      stopPolling();
    };
  }, [pollIntervalMs, startPolling, stopPolling, onShown]);

  useEffect(
    () =>
      getPMTransport()?.subscribe(({ type }) => {
        if (type === EventBusMessage.updateEvents) onAsked();
      }),
    [onAsked],
  );
}
