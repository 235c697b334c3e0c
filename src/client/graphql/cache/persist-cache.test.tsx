/*
 * Runs persistCache with a real cache and storage on a faked clock. Each test calls start, which
 * loads the modules under the flags and fills the cache from storage, then writes events through
 * the returned helpers and looks at the stored text. Storage is cleared only after a test, so a
 * second start within one finds the copy of the first.
 */
import { gql } from '@apollo/client/core';
import { afterEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';

const Events = gql`query ($from: Time!, $to: Time!) { events(from: $from, to: $to) { uid from to } }`;
const flags = { 'apollo-cache-events-persistence-config': { enabled: true } };

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  localStorage.clear();
});

async function start(isSlow = false) {
  const [{ createCache }, { persistCache, discardPersistedCache }, { getKeyValueStorage }] =
    await loadWithFlags(flags, () =>
      Promise.all([import('./create-cache'), import('./persist-cache'), import('@/storage/key-value')]),
    );
  const storage = await getKeyValueStorage();
  // Fails once only: the read at the start rejects, and the one that the first write makes up for
  // goes through.
  if (isSlow) vi.spyOn(storage, 'getItemOrThrow').mockRejectedValueOnce(new Error('The storage is slow'));
  const cache = createCache();
  vi.useFakeTimers({ now: new Date('2024-03-06T09:00:00Z'), toFake: ['Date', 'setTimeout', 'clearTimeout'] });
  await persistCache(cache, 'anna', storage);
  return {
    discardPersistedCache,
    write(uid: string) {
      // The event fills exactly the second that was asked for, so each write adds an interval of
      // its own at the current faked time.
      const variables = { from: new Date().toISOString(), to: new Date(Date.now() + 1000).toISOString() };
      cache.writeQuery({
        query: Events,
        variables,
        data: { events: [{ __typename: 'Event', uid, ...variables }] },
      });
    },
    readNow: () => storage.getItem('calendar-cache-anna'),
    async readCopy() {
      // The first advance lets the debounce run out. The write then loads modules by dynamic
      // import, which the faked clock does not drive, so that is awaited before any timers set
      // afterwards are run.
      await vi.advanceTimersByTimeAsync(2000);
      await vi.dynamicImportSettled();
      await vi.advanceTimersByTimeAsync(2000);
      return storage.getItem('calendar-cache-anna');
    },
  };
}

it('keeps the week in which it is written, not the one in which the page was opened', async () => {
  const { write, readCopy } = await start();
  write('THEN');
  // With no week counts in the flags, the window is now 17 to 23 March, and THEN on the 6th falls
  // outside. Both events go through the same debounced write.
  vi.setSystemTime(new Date('2024-03-20T09:00:00Z'));
  write('NOW');
  const copy = await readCopy();
  expect([copy?.includes('THEN'), copy?.includes('NOW')]).toEqual([false, true]);
});

it('is written at once when the calendar is left', async () => {
  const { write, readNow } = await start();
  write('NEW');
  // The pause after the change never ends.
  vi.useFakeTimers({ now: Date.now(), toFake: ['Date'] });
  document.dispatchEvent(new Event('visibilitychange'));
  await vi.waitFor(async () => expect(await readNow()).toContain('NEW'));
});

it('stays away once it is discarded, although a write was due', async () => {
  const { write, readCopy, discardPersistedCache } = await start();
  write('BROKEN');
  expect(await readCopy()).toContain('BROKEN');
  write('DUE');
  // The write for DUE is still waiting here. It runs later, but finds isKept false and stores
  // nothing.
  await discardPersistedCache();
  write('LATER');
  expect(await readCopy()).toBeNull();
});

it('writes nothing over a copy that it could not read in time', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  const first = await start();
  first.write('OLD');
  await first.readCopy();
  vi.useRealTimers();

  const second = await start(true);
  // A day later is still the same week, so the window keeps both events, and their one-second
  // intervals stay apart.
  vi.setSystemTime(new Date('2024-03-07T09:00:00Z'));
  second.write('NEW');
  const { ROOT_QUERY } = JSON.parse((await second.readCopy()) ?? '');
  // NEW comes first because joinCopies lists the later events first. OLD stays because the
  // interval fetched with NEW does not overlap its time.
  expect(ROOT_QUERY.events.events).toEqual([{ __ref: 'NEW' }, { __ref: 'OLD' }]);
  expect(ROOT_QUERY.events.intervals).toHaveLength(2);
});
