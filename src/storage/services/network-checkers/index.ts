export {
  BridgeNetworkStatusChecker,
  type NetworkBridge,
} from './bridge-network-status-checker';
export {
  DEFAULT_XHR_CONFIG,
  type XhrNetworkConfig,
  XhrNetworkStatusChecker,
} from './xhr-network-status-checker';
