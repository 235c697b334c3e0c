export { type NetworkStatus, networkStatus } from './network-status';
export { onReconnect } from './on-reconnect';
