import { debounce } from 'es-toolkit';
import { createGlobalState, createGlobalStateSelector, type Unsubscribe } from '@/foundation/state';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { networkStatus } from './network-status';

const SETTLE_MS = 40;

interface NetworkStatusState {
  isOnline: boolean;
  /** Tells of the changes that the server does not take, for as long as there are any. */
  showUnsent: (() => void) | null;
}

export const networkStatusState = createGlobalState<NetworkStatusState>('calendar/networkStatusState', {
  isOnline: true,
  showUnsent: null,
});

/** Start-up calls this once the service runs: asking it any sooner would start it without its settings. */
export function followNetworkStatus(): Unsubscribe {
  const write = (isOnline: boolean) => networkStatusState.set(() => ({ isOnline }));
  write(networkStatus.isOnline());
  return networkStatus.on(debounce(write, SETTLE_MS));
}

export const selectIsOnline = createGlobalStateSelector(networkStatusState, (state) => state.isOnline);
export const selectIsOffline = createGlobalStateSelector(networkStatusState, (state) => !state.isOnline);

const selectShowUnsent = createGlobalStateSelector(networkStatusState, (state) => state.showUnsent);

export const useShowUnsent = () => useGlobalStateSelector(selectShowUnsent);
export const useIsOnline = () => useGlobalStateSelector(selectIsOnline);
export const useIsOffline = () => useGlobalStateSelector(selectIsOffline);
