export {
  BridgeNetworkStatusChecker,
  type BridgeNetworkStatusCheckerInit,
  type NetworkBridge,
} from './bridge-network-status-checker';
export {
  DEFAULT_XHR_CONFIG,
  type XhrNetworkConfig,
  XhrNetworkStatusChecker,
  type XhrNetworkStatusCheckerInit,
} from './xhr-network-status-checker';
