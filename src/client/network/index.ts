export { type NetworkStatus, networkStatus } from './network-status';
