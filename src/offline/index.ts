/* What every page may load. The layer and the backend come through `import()`, and only when offline mode is on. */
export {
  type CloudAttach,
  getOfflineAttachId,
  getOfflineAttachIds,
  OfflineAttachesService,
  OfflineAttachesVisibleService,
} from './attaches';
export { getWorkerLogCleaner, setUpWorkers } from './start/set-up-workers';
export { keepInHand, startOffline, whenOfflineApi } from './start/start-offline';
export {
  DatabaseHealthService,
  forceNetworkStatus,
  setupForcedOffline,
  sqlBridgeSender,
} from './status';
