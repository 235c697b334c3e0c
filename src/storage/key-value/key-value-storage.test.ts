/*
 * Runs the storages through `getKeyValueStorage` against a fake native side, an in-memory
 * `localStorage` and IndexedDB. `openStorage` sets the flags and the bridge, then imports the
 * modules, and the fake bridge answers reads out of `nativeTexts`. Tests that need a slower or a
 * competing native side replace `ReadDataV2` after opening. The cases cover the choice of storage,
 * the move of keys into the database, late or absent answers, and failures that must reach the
 * caller.
 */
import { deleteDB } from 'idb';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';
import { noop } from '@/foundation/functions';
import { MemoryStorage } from '@/foundation/web-storage';
import type { KeyValueStorage } from '.';

const vexor = { send: vi.fn(), sendImmediately: vi.fn() };
/** What the native app keeps; a key without a value is never answered. */
let nativeTexts: Map<string, string>;

/** Opens the storage that these flags choose, in a page whose native side offers these methods. */
async function openStorage(flags: Record<string, unknown>, { hasBridge = true } = {}) {
  // The storage is imported in here and not at the top, because `once` keeps the first choice for
  // as long as its module lives.
  return loadWithFlags(flags, async () => {
    const { nativeBridge } = await import('@/storage/bridge');
    const answer = (key: string) => {
      const deliver = Reflect.get(Object(globalThis.ExternalRouter), 'ReadDataResult');
      if (nativeTexts.has(key)) deliver({ key, data: nativeTexts.get(key) });
    };
    globalThis.CalendarJsBridge = hasBridge
      ? {
          // The text is looked up when the timer fires, not when the read is asked for, so a
          // change made in between shows in the answer.
          ReadDataV2: (key: string) => void setTimeout(answer, 0, key),
          StoreDataV2: (key: string, text: string) => void nativeTexts.set(key, text),
          ClearData: () => undefined,
        }
      : {};
    nativeBridge.legacyInitialize(['ReadDataResult']);
    nativeBridge.allowSending();
    const { getKeyValueStorage } = await import('.');
    return getKeyValueStorage();
  });
}

function getStatistics(): unknown[] {
  return vexor.send.mock.calls.map(([name]) => name);
}

beforeEach(async () => {
  nativeTexts = new Map();
  vexor.send.mockReset();
  vi.stubGlobal('vexor', vexor);
  // With `estimate` present `logStorageEstimate` sends 'strg-estmt', which the first test looks
  // for.
  vi.stubGlobal('navigator', { storage: { estimate: async () => ({ usage: 1, quota: 2 }) } });
  vi.stubGlobal('localStorage', new MemoryStorage());
  for (const method of ['info', 'log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
  // The name must equal the one in `indexed-db-storage.ts`, or moved texts would pass from one
  // test to the next.
  await deleteDB('calendar/key-value');
});

afterEach(() => {
  vi.unstubAllGlobals();
  // These two are not set with `vi.stubGlobal`, so `unstubAllGlobals` would leave them in place.
  delete globalThis.CalendarJsBridge;
  delete globalThis.ExternalRouter;
});

describe('getKeyValueStorage', () => {
  // The first row passes no flags and still gets the bridge, so that one is on by default. The
  // last row must switch it off as well, since `chooseStorage` looks at the database flag only
  // after the bridge has been ruled out.
  it.each([
    ['the native app', {}, {}, 'BRIDGE'],
    ['local storage without a native app', {}, { hasBridge: false }, 'LOCAL_STORAGE'],
    ['local storage when the native app is off', { 'is-bridge-storage-enabled': false }, {}, 'LOCAL_STORAGE'],
    [
      'IndexedDB',
      { 'is-bridge-storage-enabled': false, 'apollo-cache-use-indexed-db': true },
      {},
      'INDEXED_DB',
    ],
  ])('keeps texts with %s', async (_name, flags, page, type) => {
    const storage = await openStorage(flags, page);
    expect(storage.storageType).toBe(type);
    await storage.setItem('viewMode', 'week');
    expect(await storage.getItem('viewMode')).toBe('week');
    await storage.removeItem('viewMode');
    expect(await storage.getItem('viewMode')).toBeNull();
    expect(getStatistics()).toContain('strg-estmt');
  });

  it('moves keys from the native app as they are read, and forgets both copies', async () => {
    nativeTexts.set('viewMode', 'week').set('calendar-cache-anna', '{}');
    const storage = await openStorage({ 'bridge-keys-migrate-to-index-db-enabled': true });
    expect(await storage.getItem('viewMode')).toBe('week');
    expect(await storage.getItem('calendar-cache-anna')).toBe('{}');
    const moves = vexor.send.mock.calls.filter(([name]) => name === 'end-mgrtn');
    // Two keys were read but one was moved: 'calendar-cache-anna' has the cache prefix, so
    // `findNewHome` gives nothing for it.
    expect(moves.map(([, params]) => params)).toEqual([{ dwh: { key: 'viewMode' } }]);
    // A different native text shows which copy is read: the database already holds 'week', so the
    // native app is not asked.
    nativeTexts.set('viewMode', 'stale');
    expect(await storage.getItem('viewMode')).toBe('week');
    await storage.removeItem('viewMode');
    // A removal from the database alone would fail here, as the read would fall back to the native
    // app and find 'stale'.
    expect(await storage.getItem('viewMode')).toBeNull();
  });

  it('keeps a text that was written while the old one was still on its way', async () => {
    nativeTexts.set('viewMode', 'week');
    const storage = await openStorage({ 'bridge-keys-migrate-to-index-db-enabled': true });
    // `setItem` notes the key in `changedKeys` before its first await. The move that `getItem`
    // began therefore ends without writing 'week' over 'day'.
    await Promise.all([storage.getItem('viewMode'), storage.setItem('viewMode', 'day')]);
    expect(await storage.getItem('viewMode')).toBe('day');
  });

  it('keeps a text that another web view has written meanwhile', async () => {
    const storage = await openStorage({ 'bridge-keys-migrate-to-index-db-enabled': true });
    const { IndexedDbStorage } = await import('./indexed-db-storage');
    // A second instance on the same database plays the other web view. Its writes do not reach the
    // `changedKeys` of the first one.
    const elsewhere = new IndexedDbStorage();
    const deliver = Reflect.get(Object(globalThis.ExternalRouter), 'ReadDataResult');
    Object.assign(globalThis.CalendarJsBridge ?? {}, {
      // The database is still empty when the move first looks, and holds 'new' by the time 'old'
      // is delivered. Only the second look into the database, just before the write, can notice
      // that.
      ReadDataV2: async (key: string) => {
        await elsewhere.setItem(key, 'new');
        deliver({ key, data: 'old' });
      },
    });
    expect(await storage.getItem('drafts')).toBe('new');
    expect(await elsewhere.getItem('drafts')).toBe('new');
  });

  it('takes a key for missing when the native app does not answer, or tells it when asked to', async () => {
    const storage = await openStorage({});
    vi.useFakeTimers();
    const reading = storage.getItem('nobody');
    // The expectation is attached before the clock moves, so the rejection has a handler at the
    // moment it happens.
    const strictReading = expect(storage.getItemOrThrow('nobody')).rejects.toThrow('did not answer');
    await vi.advanceTimersByTimeAsync(2000);
    expect(await reading).toBeNull();
    await strictReading;
    vi.useRealTimers();
    expect(getStatistics()).toContain('read_data_timout');
  });

  it('gives a late answer to its own read, and not to one after a change', async () => {
    const storage = await openStorage({});
    vi.useFakeTimers();
    nativeTexts.set('drafts', 'old');
    Object.assign(globalThis.CalendarJsBridge ?? {}, {
      ReadDataV2: (key: string) => {
        // Read at the time of the call, so the first answer still carries 'old' after 'new' has
        // been stored.
        const data = nativeTexts.get(key);
        const deliver = Reflect.get(Object(globalThis.ExternalRouter), 'ReadDataResult');
        setTimeout(deliver, 2500, { key, data });
      },
    });
    const onLateAnswer = vi.fn();
    const givenUp = expect(storage.getItemOrThrow('drafts', onLateAnswer)).rejects.toThrow('did not answer');
    await vi.advanceTimersByTimeAsync(2000);
    await givenUp;
    await storage.setItem('drafts', 'new');
    // This read starts at 2000 ms. At 2500 ms the answer to the first read brings 'old', which
    // differs from the written 'new', so `read` asks again. The answer at 4500 ms, called for at
    // 2000 ms, then brings 'new'.
    const reading = storage.getItemOrThrow('drafts');
    await vi.advanceTimersByTimeAsync(2500);
    expect(await reading).toBe('new');
    expect(onLateAnswer.mock.calls).toEqual([['old']]);
    vi.useRealTimers();
  });

  // The first row blocks the opening, the second lets it succeed and silences only the reads, so
  // each of the two time limits in `ask` is met once.
  it.each([
    ['opens', () => vi.spyOn(indexedDB, 'open').mockReturnValue(new IDBOpenDBRequest()), noop],
    [
      'answers',
      noop,
      async (storage: KeyValueStorage) => {
        await storage.setItem('viewMode', 'week');
        vi.spyOn(IDBObjectStore.prototype, 'get').mockReturnValue(new IDBRequest());
      },
    ],
  ])("keeps nobody waiting for a browser's database that never %s", async (_name, prepare, fallSilent) => {
    // This has to come before `openStorage`, because the constructor of the storage already starts
    // to open the database.
    prepare();
    const storage = await openStorage({
      'is-bridge-storage-enabled': false,
      'apollo-cache-use-indexed-db': true,
    });
    await fallSilent(storage);
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    // Unlike the bridge, which turns silence into null, this storage lets the timeout reject even
    // from `getItem`.
    const reading = expect(storage.getItem('viewMode')).rejects.toThrow('timed out');
    await vi.advanceTimersByTimeAsync(2000);
    await reading;
    vi.useRealTimers();
  });

  it('passes on the failure of a full local storage', async () => {
    const storage = await openStorage({}, { hasBridge: false });
    // Replaced after opening, so the probe has already passed and only the write of the text
    // fails.
    vi.spyOn(localStorage, 'setItem').mockImplementation(() => {
      throw new DOMException('full', 'QuotaExceededError');
    });
    await expect(storage.setItem('draft', 'text')).rejects.toThrow('full');
  });
});
