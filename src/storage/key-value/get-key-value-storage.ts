/*
 * Chooses where the page keeps its small texts, from the config flags and from whether the page
 * has a working native bridge. The bridge comes before both browser stores, and `once` gives later
 * callers the promise of the first call.
 */
import { once } from 'es-toolkit';
import {
  APOLLO_CACHE_USE_INDEXED_DB,
  BRIDGE_KEYS_MIGRATE_TO_INDEX_DB_ENABLED,
  IS_BRIDGE_STORAGE_ENABLED,
} from '@/config/constants';
import { isStorageSupports } from '@/storage/bridge';
import { BridgeStorage } from './bridge-storage';
import { IndexedDbStorage } from './indexed-db-storage';
import type { KeyValueStorage } from './key-value-storage';
import { LocalKeyValueStorage } from './local-key-value-storage';
import { StorageLogger } from './storage-logger';

const getIndexedDbStorage = once(() => new IndexedDbStorage());

async function chooseStorage(): Promise<KeyValueStorage> {
  void StorageLogger.logStorageEstimate();
  if (IS_BRIDGE_STORAGE_ENABLED && isStorageSupports()) {
    // The getter is passed uncalled, so the database opens only when a key outside the cache is
    // first used.
    return new BridgeStorage(BRIDGE_KEYS_MIGRATE_TO_INDEX_DB_ENABLED ? getIndexedDbStorage : undefined);
  }
  return APOLLO_CACHE_USE_INDEXED_DB ? getIndexedDbStorage() : new LocalKeyValueStorage();
}

/** The page's one storage for small texts; which of them it is, the first call decides. */
export const getKeyValueStorage = once(chooseStorage);
