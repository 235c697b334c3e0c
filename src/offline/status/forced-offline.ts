import type { NetworkStatus } from '@/client/network';
import { scopedLocalStorage } from '@/client/user';
import { registerDevtools } from '@/config/devtools';

const FORCED_OFFLINE_KEY = 'offline-forced-offline';
/** The switch is the device's, whoever is signed in. */
const BARE_KEY = { keyPattern: false } as const;

let hasRunningMutations = false;

export function setHasRunningMutations(isAnyRunning: boolean): void {
  hasRunningMutations = isAnyRunning;
}

/** The person's own switch: it keeps the calendar off the network, also after a restart. */
export function forceNetworkStatus(networkStatus: NetworkStatus, online: boolean): void {
  networkStatus.realStatus.setForcedState(online ? null : 'offline');
  if (online) scopedLocalStorage.removeItem(FORCED_OFFLINE_KEY, BARE_KEY);
  else scopedLocalStorage.setAsJSON(FORCED_OFFLINE_KEY, true, BARE_KEY);
}

export function setupForcedOffline(networkStatus: NetworkStatus): void {
  const isForced = () => scopedLocalStorage.getAsJSON(FORCED_OFFLINE_KEY, BARE_KEY) === true;
  if (isForced()) networkStatus.realStatus.setForcedState('offline');
  // The settings may stand in a web view of their own.
  window.addEventListener('storage', ({ key }) => {
    if (key === FORCED_OFFLINE_KEY) networkStatus.realStatus.setForcedState(isForced() ? 'offline' : null);
  });
  registerDevtools({
    forceNetworkStatus: (online: boolean) => forceNetworkStatus(networkStatus, online),
    isOnline: () => networkStatus.isOnline(),
    hasRunningMutations: () => hasRunningMutations,
  });
}
