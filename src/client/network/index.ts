export { type NetworkStatus, networkStatus } from './network-status';
export { onReconnect, onRetryTime } from './on-reconnect';
