export { getKeyValueStorage } from './get-key-value-storage';
export { type KeyValueStorage, StorageType } from './key-value-storage';
