export {
  createDbLogStore,
  type DbLogStore,
  type DbLogStoreOptions,
  getLogStoreSchema,
  type LogRecord,
} from './db-log-store';
export {
  BridgeNetworkStatusChecker,
  type NetworkBridge,
  XhrNetworkStatusChecker,
} from './network-checkers';
