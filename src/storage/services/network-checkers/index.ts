export {
  BridgeNetworkStatusChecker,
  type NetworkBridge,
} from './bridge-network-status-checker';
export { XhrNetworkStatusChecker } from './xhr-network-status-checker';
