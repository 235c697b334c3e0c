/*
 * Checks when the preloader asks for the address book and which answers it stores, all on a fake
 * clock. `start` runs a preloader against stats held in memory and a list of prepared answers, and
 * notes the time and limit of each request. The tests then move the clock and compare the requests
 * made by that point.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { MS_IN_DAY, MS_IN_HOUR } from '@/foundation/dates';
import { noop } from '@/foundation/functions';
import { NetworkState } from '@/storage/db';
import { AddressBookPreloader } from './address-book-preloader';
import type { AddressBookStats } from './address-book-schema';

const book = { addressbook: { total: 1 }, contacts: [{ id: 'anna' }] };

// The fake clock moves `Date.now` too, from which the preloader works out the age of the stored
// copy.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

async function start(
  answers: unknown[],
  { stats, isOnline = true }: { stats?: AddressBookStats; isOnline?: boolean } = {},
) {
  const startedAt = Date.now();
  const downloads: { afterMs: number; limit: unknown }[] = [];
  const networkStatus = new NetworkState({ forcedState: isOnline ? 'online' : 'offline' });
  const setContacts = vi.fn(async () => undefined);
  // Kept between calls, since after a download the preloader plans the next one from the stats it
  // has just saved.
  let stored = stats;
  await new AddressBookPreloader({
    activeLogin: 'me@korvalo.example',
    addressbook: {
      getStats: async () => stored,
      setStats: async (record) => {
        stored = record;
      },
      setContacts,
      setLabels: async () => undefined,
    },
    networkStatus,
    preloadConfig: { refreshTimeout: MS_IN_DAY, batchSize: 100 },
    fetch: async ({ limit }) => {
      downloads.push({ afterMs: Date.now() - startedAt, limit });
      // Once the answers run out this gives undefined, which the preloader treats as a failure and
      // tries again.
      return answers.shift();
    },
    logger: { info: noop, warn: noop, error: noop },
  }).start();
  return {
    downloads,
    networkStatus,
    setContacts,
    getSeconds: () => downloads.map(({ afterMs }) => Math.round(afterMs / 1000)),
  };
}

// Two of the 24 hours have passed, so 22 remain; the stored total of 150 outweighs the batch size
// of 100.
it('downloads when the stored copy is a day old, as many as there were', async () => {
  const { downloads } = await start([book], {
    stats: { updated_at: Date.now() - 2 * MS_IN_HOUR, payload: { total: 150 } },
  });
  await vi.advanceTimersByTimeAsync(MS_IN_DAY);
  expect(downloads).toEqual([{ afterMs: 22 * MS_IN_HOUR, limit: 150 }]);
});

// The stored time lies ahead of the clock, so the age counts as 0 and one full refresh time
// remains: 86,400 seconds.
it('waits no longer when the clock was set back since', async () => {
  const { getSeconds } = await start([book], { stats: { updated_at: Date.now() + 10 * MS_IN_DAY } });
  await vi.advanceTimersByTimeAsync(1.5 * MS_IN_DAY);
  expect(getSeconds()).toEqual([86_400]);
});

// The pauses double from 5 seconds: 5, 10, 20, 40, 80, 160, then 300 instead of 320 because of the
// cap. The expected times are their running sums.
it('keeps the stored contacts over answers without any, and asks ever more slowly', async () => {
  const { getSeconds, setContacts } = await start([...Array(7).fill({ status: 500 }), book]);
  await vi.advanceTimersByTimeAsync(MS_IN_HOUR);
  expect(getSeconds()).toEqual([0, 5, 15, 35, 75, 155, 315, 615]);
  expect(setContacts.mock.calls).toEqual([[book.contacts]]);
});

// No stats are stored here, so it is the preloader's own memory of its last save that holds back
// the next download.
it('waits a day also after an answer that says nothing of the book as a whole', async () => {
  const { getSeconds } = await start([{ contacts: [] }, book]);
  await vi.advanceTimersByTimeAsync(1.5 * MS_IN_DAY);
  expect(getSeconds()).toEqual([0, 86_400]);
});

it('waits for the network', async () => {
  const { getSeconds, networkStatus } = await start([book], { isOnline: false });
  await vi.advanceTimersByTimeAsync(60_000);
  networkStatus.setForcedState('online');
  await vi.advanceTimersByTimeAsync(60_000);
  expect(getSeconds()).toEqual([60]);
});
