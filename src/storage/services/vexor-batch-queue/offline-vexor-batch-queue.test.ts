/*
 * Fills the queue while the network is off, switches the network on, and compares what was sent,
 * what is left in the table and what the last words still hold. `fill` sets up each case and
 * returns the handles for it. Bodies are single characters, so `readSent` can join them into a
 * text like '012' that shows both order and repeats. The clock moves only when it is advanced by
 * hand, which is how the pauses are measured.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { noop } from '@/foundation/functions';
import { createUuid } from '@/foundation/ids';
import { createDatabase, DatabaseError, NetworkState } from '@/storage/db';
import { LastWords } from './last-words';
import { OfflineVexorBatchQueue } from './offline-vexor-batch-queue';
import {
  getVexorBatchQueueSchema,
  type StoredRequest,
  VexorBatchQueueStore,
  type VexorBatchTables,
} from './vexor-batch-queue-store';

const logger = { debug: noop, info: noop, warn: noop, error: noop };

// `setImmediate` stays real: the helpers below wait with it, so promises and the database can go
// on while the queue's clock stands still.
beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] }));
afterEach(() => void vi.useRealTimers());

/** With so many requests stored while there was no network. */
async function fill(count: number) {
  const schema = { vexorBatchQueue: getVexorBatchQueueSchema() };
  const db = createDatabase<VexorBatchTables>('idb', { name: createUuid(), version: 1, schema, logger });
  const networkStatus = new NetworkState({ forcedState: 'offline' });
  const sendRequest = vi.fn(async (_request: StoredRequest) => undefined);
  // Undefined at first, which `LastWords` reads as an empty list.
  let kept: unknown;
  const write = (requests: unknown) => {
    kept = requests;
  };
  const lastWords = new LastWords({ read: () => kept, write });
  const queue = new OfflineVexorBatchQueue({
    db,
    networkStatus,
    logger,
    sendRequest,
    replayChunk: 3,
    lastWords,
  });
  for (let index = 0; index < count; index += 1) {
    expect(queue.hook({}, { url: '/batch', data: String(index) })).toBe(false);
    // Equal values of `ts` would leave the order by `tsIdx` to the random ids.
    vi.advanceTimersByTime(1);
  }
  /** Once the queue waits for a timer. So does each call of the database, but that is over in a few turns. */
  async function readSent(): Promise<string> {
    // Ends after 200 turns in a row with a timer pending; a turn without one starts the count
    // anew. The queue must therefore be heading for a pause or a retry, or this would not end.
    for (let turns = 0; turns < 200; turns = vi.getTimerCount() === 0 ? 0 : turns + 1)
      await new Promise(setImmediate);
    return sendRequest.mock.calls.map(([{ body }]) => body).join('');
  }
  const table = db.use('vexorBatchQueue');
  // `hook` does not wait for its write, so the rows may arrive after the loop above has ended.
  while ((await table.count()) < count) await new Promise(setImmediate);
  return { queue, networkStatus, sendRequest, readSent, table, readKept: () => kept };
}

it('sends what it has kept in portions, oldest first, for as long as there is a network', async () => {
  const { networkStatus, sendRequest, readSent, table } = await fill(7);
  networkStatus.setForcedState('online');
  expect(await readSent()).toBe('012');
  vi.advanceTimersByTime(1000);
  expect(await readSent()).toBe('012345');
  // This falls into the pause after the second portion. The replay looks at the network again
  // before it takes more, so '6' stays.
  networkStatus.setForcedState('offline');
  await vi.advanceTimersByTimeAsync(1000);
  expect(await table.find()).toMatchObject([{ body: '6', method: 'POST', withCredentials: true }]);
  expect(sendRequest).toHaveBeenCalledTimes(6);
});

it('tries again after a pause from the request that has failed', async () => {
  const { networkStatus, sendRequest, readSent } = await fill(3);
  // '0' gets through and resets the count of failures, so the pause after '1' fails is the plain
  // 5000 ms. Then '1' goes again, followed by '2'.
  sendRequest.mockResolvedValueOnce(undefined).mockRejectedValueOnce(new Error('XHR failed'));
  networkStatus.setForcedState('online');
  expect(await readSent()).toBe('01');
  vi.advanceTimersByTime(5000);
  expect(await readSent()).toBe('0112');
});

it('asks an address that is blocked ever more rarely', async () => {
  const { networkStatus, sendRequest, readSent } = await fill(1);
  sendRequest.mockRejectedValue(new Error('XHR failed'));
  networkStatus.setForcedState('online');
  let sent = await readSent();
  // The delay is 5000 * 2 ** failures so far: 5000, 10000, 20000. One millisecond less must send
  // nothing.
  for (const pauseMs of [5000, 10_000, 20_000]) {
    vi.advanceTimersByTime(pauseMs - 1);
    expect(await readSent()).toBe(sent);
    vi.advanceTimersByTime(1);
    sent += '0';
    expect(await readSent()).toBe(sent);
  }
});

it('begins no transaction while the page closes, and still sends those requests later', async () => {
  const { queue, networkStatus, readSent, table, readKept } = await fill(1);
  expect(queue.hook({}, { url: '/batch', data: '!', isPageClosing: true })).toBe(false);
  expect(await table.count()).toBe(1);
  // Last words are moved to the table before anything is sent, so this failure holds up '0' as
  // well. A plain `Error` is tried again after the pause.
  vi.spyOn(VexorBatchQueueStore.prototype, 'add').mockRejectedValueOnce(new Error('The disk is full'));
  networkStatus.setForcedState('online');
  // What could not be stored stays where it is.
  expect(await readSent()).toBe('');
  expect(readKept()).toMatchObject([{ body: '!' }]);
  vi.advanceTimersByTime(5000);
  expect(await readSent()).toBe('0!');
  expect(readKept()).toEqual([]);
});

it('loses and repeats nothing when the database fails to write', async () => {
  const { queue, networkStatus, readSent, readKept, table } = await fill(1);
  const failure = new DatabaseError(new Error('The disk is full'));
  vi.spyOn(VexorBatchQueueStore.prototype, 'add').mockRejectedValueOnce(failure);
  queue.hook({}, { url: '/batch', data: '1' });
  await expect.poll(readKept).toMatchObject([{ body: '1' }]);
  // With this, '0' is sent but stays in the table. Its id is remembered, so the next run only
  // deletes it, and the result is '01' rather than '001'.
  vi.spyOn(VexorBatchQueueStore.prototype, 'delete').mockRejectedValueOnce(failure);
  networkStatus.setForcedState('online');
  await expect.poll(() => VexorBatchQueueStore.prototype.delete).toHaveBeenCalled();
  // A `DatabaseError` sets no retry timer, so it takes another change of the network to start the
  // next run.
  networkStatus.setForcedState('offline');
  networkStatus.setForcedState('online');
  expect(await readSent()).toBe('01');
  expect(await table.count()).toBe(0);
});

it('takes nothing over online, nor once it is disposed', async () => {
  const { queue, networkStatus, table } = await fill(0);
  networkStatus.setForcedState('online');
  const online = queue.hook({}, { url: '/batch' });
  networkStatus.setForcedState('offline');
  queue.dispose();
  expect([online, queue.hook({}, { url: '/batch' }), await table.count()]).toEqual([true, true, 0]);
});
