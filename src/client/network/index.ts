export { type NetworkStatus, networkStatus } from './network-status';
export {
  followNetworkStatus,
  networkStatusState,
  selectIsOffline,
  selectIsOnline,
  useIsOffline,
  useIsOnline,
  useShowUnsent,
} from './network-status-state';
export { onReconnect, onRetryTime, retryNow } from './on-reconnect';
export { SAYS_WHY_MS, useIsStuck } from './use-is-stuck';
