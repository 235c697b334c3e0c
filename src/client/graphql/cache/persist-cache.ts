import type { ApolloCache, NormalizedCacheObject } from '@apollo/client/core';
import { debounce } from 'es-toolkit';
import { APOLLO_CACHE_DEBOUNCE_TIME } from '@/config/constants';
import { listen } from '@/foundation/functions';
import type { KeyValueStorage } from '@/storage/key-value';
import { AppLogger } from '@/telemetry/logger';

/** Ends the keeping, and removes the copy with all that it brought. */
let discard: (() => Promise<unknown>) | undefined;

/** Fills the cache with the user's copy of the last time and keeps that copy up to date from then on. */
export async function persistCache(
  cache: ApolloCache<NormalizedCacheObject>,
  email: string,
  storage: KeyValueStorage,
): Promise<void> {
  const key = `calendar-cache-${email}`;
  let isKept = true;
  discard = () => {
    isKept = false;
    return Promise.all([storage.removeItem(key), cache.reset({ discardWatches: true })]);
  };

  let isRead = false;
  /** What the last time has left and was read too late for the cache: it must not be lost under a new copy. */
  let missed: NormalizedCacheObject | undefined;

  /** Fails when the storage is slow. Then there may be a copy, and nothing is written. */
  async function read(): Promise<NormalizedCacheObject | undefined> {
    const copy = await storage.getItemOrThrow(key);
    isRead = true;
    return copy ? JSON.parse(copy) : undefined;
  }

  async function write(): Promise<void> {
    try {
      if (!isRead) missed = await read();
      const { makeCopy } = await import('./make-copy');
      const copy = await makeCopy(await addLatest(missed, cache.extract()));
      if (isKept) await (copy === null ? storage.removeItem(key) : storage.setItem(key, copy));
    } catch (error) {
      // A full disk costs the next start its speed, nothing else.
      AppLogger.get().error('[persistCache#setItem] cache not stored', { error });
    }
  }

  // A copy takes several tasks, and an older one must not be stored after a newer.
  let writing = Promise.resolve();
  const writeSoon = debounce(() => {
    writing = writing.then(write);
  }, APOLLO_CACHE_DEBOUNCE_TIME);
  onChange(cache, writeSoon);
  // Who closes the app leaves it first, and may come back without a network.
  listen(document, 'visibilitychange', writeSoon.flush);
  try {
    const copy = await read();
    if (copy) cache.restore(await addLatest(copy, cache.extract()));
  } catch (error) {
    // A damaged copy must not keep the calendar from starting; the next write replaces it.
    AppLogger.get().error('[persistCache#restore] cache not restored', { error });
  }
}

/** The cache may know something already: who the user is, or all that came while the storage was slow. */
async function addLatest(
  copy: NormalizedCacheObject | undefined,
  latest: NormalizedCacheObject,
): Promise<NormalizedCacheObject> {
  if (!copy || !latest.ROOT_QUERY) return copy ?? latest;
  return (await import('./join-copies')).joinCopies(copy, latest);
}

/** The cache tells nobody that it has changed, but for those who watch a query. */
function onChange<T>(cache: ApolloCache<T>, listener: () => void): void {
  for (const name of ['write', 'evict', 'modify', 'gc'] as const) {
    const change: (...args: never[]) => unknown = cache[name];
    Reflect.set(cache, name, (...args: never[]) => {
      const result = change.apply(cache, args);
      listener();
      return result;
    });
  }
}

/**
 * For a failure while drawing: a copy of the wrong shape would bring it back at every start. What the copy
 * brought goes as well, or the next try would fail alike. Nothing is written for the rest of the page's life.
 */
export async function discardPersistedCache(): Promise<void> {
  try {
    await discard?.();
  } catch (error) {
    AppLogger.get().error('[persistCache#discard] cache not discarded', { error });
  }
}
