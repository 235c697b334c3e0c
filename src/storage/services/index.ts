export {
  createDbLogStore,
  type DbLogStore,
  type DbLogStoreOptions,
  getLogStoreSchema,
  type LogRecord,
  type LogStoreEntry,
} from './db-log-store';
export {
  BridgeNetworkStatusChecker,
  type NetworkBridge,
  type XhrNetworkConfig,
  XhrNetworkStatusChecker,
} from './network-checkers';
