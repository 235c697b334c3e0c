export { MemoryStorage } from './memory-storage';
export {
  createStorages,
  LocalStorageWrapper,
  SessionStorageWrapper,
  type Storages,
  type StoragesOptions,
} from './page-storages';
export {
  type GetAsJSONOptions,
  type GetItemOptions,
  type KeyOptions,
  type KeyPattern,
  type StorageErrorHandler,
  StorageWrapper,
  type StorageWrapperOptions,
} from './storage-wrapper';
