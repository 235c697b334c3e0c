export { MemoryStorage } from './memory-storage';
export {
  createStorages,
  LocalStorageWrapper,
  SessionStorageWrapper,
} from './page-storages';
export { StorageWrapper } from './storage-wrapper';
