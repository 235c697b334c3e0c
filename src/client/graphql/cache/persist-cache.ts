import type { ApolloCache } from '@apollo/client/core';
import { CachePersistor } from 'apollo3-cache-persist';
import { getDelay } from '@/config';
import {
  APOLLO_CACHE_DEBOUNCE_TIME,
  APOLLO_CACHE_EVENTS_PERSISTENCE_CONFIG,
  APOLLO_CACHE_MAX_SIZE,
} from '@/config/constants';
import type { KeyValueStorage } from '@/storage/key-value';
import { AppLogger } from '@/telemetry/logger';
import { mapCacheForPersistence } from './persisted-copy';
import { createPersistenceWindow } from './persistence-window';

/** Fills the cache with the user's copy of the last time and keeps that copy up to date from then on. */
export async function persistCache<T>(
  cache: ApolloCache<T>,
  email: string,
  storage: KeyValueStorage,
): Promise<void> {
  const window = createPersistenceWindow(new Date());
  const maxSize = 1024 * APOLLO_CACHE_MAX_SIZE;
  const persistor = new CachePersistor<T>({
    cache,
    key: `calendar-cache-${email}`,
    storage: {
      getItem: (key) => storage.getItem(key),
      removeItem: (key) => storage.removeItem(key),
      async setItem(key, value) {
        try {
          await storage.setItem(key, String(value));
        } catch (error) {
          // A full disk costs the next start its speed, nothing else.
          AppLogger.get().error('[persistCache#setItem] cache not stored', { error });
        }
      },
    },
    debounce: getDelay(APOLLO_CACHE_DEBOUNCE_TIME, 1000),
    maxSize,
    async persistenceMapper(text: string) {
      // A copy over the limit would be thrown away as a whole: then it is better to keep this week's events.
      const isTooLong = maxSize > 0 && text.length > maxSize;
      const isCut = isTooLong || APOLLO_CACHE_EVENTS_PERSISTENCE_CONFIG.enabled;
      return isCut ? mapCacheForPersistence(text, window) : text;
    },
  });
  try {
    await persistor.restore();
  } catch (error) {
    // A damaged copy must not keep the calendar from starting; the next write replaces it.
    AppLogger.get().error('[persistCache#restore] cache not restored', { error });
  }
}
