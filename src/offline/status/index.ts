export { DatabaseHealthService } from './database-health-service';
export { forceNetworkStatus, setHasRunningMutations, setupForcedOffline } from './forced-offline';
export {
  isOfflineDataReady,
  isOfflineReady,
  resolveOfflineSetupReady,
  resolveSwPrecacheReady,
} from './offline-ready';
export {
  type SyncNotice,
  type SyncNoticeDetail,
  showDatabaseErrorToast,
  showSyncToast,
} from './offline-toasts';
export { sqlBridgeSender } from './sql-bridge-sender';
export { leftUnsentFlag, unsentFlag } from './unsent-flag';
