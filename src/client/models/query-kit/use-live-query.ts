import type { QueryResult } from '@apollo/client/react';
import { EVENTS_POLL_INTERVAL } from '@/config/constants';
import { noop } from '@/foundation/functions';
import { useLatestCallback } from '@/foundation/state/react';
import { BRIDGE_IN_EVENTS } from '@/storage/bridge';
import { useBridgeSubscription } from '@/storage/bridge/react';
import { useQueryRefresh } from './use-query-refresh';

/** For a list that may stay on the screen for days, while other people and devices go on. */
export function useLiveQuery({
  startPolling,
  stopPolling,
  refetch,
}: Pick<QueryResult, 'startPolling' | 'stopPolling' | 'refetch'>): void {
  // After a failure the screen keeps what it shows; the links have logged it.
  const ask = useLatestCallback(() => void refetch().catch(noop));
  useQueryRefresh({
    pollIntervalMs: EVENTS_POLL_INTERVAL,
    startPolling,
    stopPolling,
    onShown: ask,
    onAsked: ask,
  });
  useBridgeSubscription(BRIDGE_IN_EVENTS.Poll, ask);
}
