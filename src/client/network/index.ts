export { type NetworkStatus, type NetworkStatusSettings, networkStatus } from './network-status';
