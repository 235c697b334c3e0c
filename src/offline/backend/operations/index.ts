export { isOfflineFirstExcluded, setOfflineFirstExclusions } from './offline-first-exclusions';
export { CALENDAR_OPERATIONS } from './operation-lists';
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
  isOfflineOperation,
  isStubbedOperation,
  isStubbedQuery,
} from './operation-tests';
