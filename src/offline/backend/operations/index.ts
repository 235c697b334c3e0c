export { isOfflineFirstExcluded, setOfflineFirstExclusions } from './offline-first-exclusions';
export { OFFLINE_OPERATIONS, STUBBED_FIELDS, STUBBED_OPERATIONS } from './operation-lists';
export {
  isBackendSync,
  isDeleteOfflineCreatedDisallowed,
  isOfflineCacheSaveDisallowed,
  isOfflineOnly,
  isOnlineOnly,
  isPrefetch,
  markBackendSync,
  markOfflineOnly,
  markOnlineOnly,
  markPrefetch,
  setDeleteOfflineCreatedDisallowed,
  setOfflineCacheSaveDisallowed,
  unmarkOfflineOnly,
  unmarkOnlineOnly,
} from './operation-marks';
export {
  collectRootFields,
  inList,
  intersectSets,
  isOfflineOperation,
  isStubbedOperation,
  isStubbedQuery,
} from './operation-tests';
