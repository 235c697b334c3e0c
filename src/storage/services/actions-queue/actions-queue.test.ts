/*
 * Tests the queue and its syncer on real stores with fresh names. Items have one-letter uids, so a
 * whole queue or a list of attempts can be compared as a short string such as 'abbb'.
 */
import { describe, expect, it, vi } from 'vitest';
import { noop } from '@/foundation/functions';
import { createUuid } from '@/foundation/ids';
import { createDatabase, createLocalLocks } from '@/storage/db';
import { ActionsQueue, type ActionsQueueItem, getActionsQueueSchema } from './actions-queue';
import { type ActionsQueueErrorType, ActionsQueueSyncer } from './actions-queue-syncer';

const logger = { debug: noop, info: noop, warn: noop, error: noop };

function openStore() {
  const schema = { queue: getActionsQueueSchema<unknown>() };
  return createDatabase<{ queue: ActionsQueueItem }>('idb', {
    name: createUuid(),
    version: 1,
    schema,
    logger,
  }).use('queue');
}

/**
 * Adds one at a time, since the order of adding is what the tests compare.
 */
async function fill(queue: ActionsQueue, uids: string): Promise<ActionsQueue> {
  for (const uid of uids) await queue.add(uid, 'action', {});
  return queue;
}

async function list(queue: ActionsQueue): Promise<string> {
  return (await queue.getAll()).map(({ uid }) => uid).join('');
}

describe('the queue', () => {
  it('keeps the order within one millisecond, between tabs and when the clock goes back', async () => {
    const store = openStore();
    // The uids run against the alphabet and the second clock is behind the first, so neither uid
    // nor bare time would give the expected z, y, b, a.
    await fill(new ActionsQueue(store, () => 1000), 'zy');
    const queue = await fill(new ActionsQueue(store, () => 5), 'ba');
    expect((await queue.dequeue())?.uid).toBe('z');
    expect(await list(queue)).toBe('yba');
  });

  it('keeps its items when a new list cannot be written', async () => {
    const queue = await fill(new ActionsQueue(openStore()), 'ab');
    // A function cannot be cloned into IndexedDB, so the write fails, and the old items must
    // survive it.
    await expect(queue.setAll([queue.makeItem('c', 'action', noop)])).rejects.toThrow();
    expect(await list(queue)).toBe('ab');
    await queue.compact((items) => items.slice(1));
    expect(await list(queue)).toBe('b');
  });

  it('holds new items back during a pause, also one that comes while they are written', async () => {
    const queue = new ActionsQueue(openStore());
    queue.pause();
    await fill(queue, 'a');
    expect(await queue.length()).toBe(0);
    // 'b' is added while `resume` is still writing 'a', and must neither get lost nor overtake it.
    await Promise.all([queue.resume(), fill(queue, 'b')]);
    expect(await list(queue)).toBe('ab');
  });
});

describe('the syncer', () => {
  async function createSyncer(kind: ActionsQueueErrorType) {
    const queue = await fill(new ActionsQueue(openStore()), 'abc');
    const sent: string[] = [];
    // Records the waits without spending them.
    const sleep = vi.fn(async (_milliseconds: number) => undefined);
    const syncer = new ActionsQueueSyncer({
      queue,
      syncToServer: async ({ uid }) => {
        sent.push(uid);
        if (uid === 'b') throw new Error('failed');
      },
      errorClassifier: () => kind,
      retry: { maxErrorRetries: 3 },
      logger,
      withLock: createLocalLocks(),
      sleep,
    });
    return { queue, sent, sleep, syncer };
  }

  // The columns after the status are the uids sent, those left, and the waits. Three attempts on
  // 'b' have two waits between them: 1 * 1000 and 2 * 1000 ms. Without `whenLimit`, a
  // RetryableError at the limit empties the queue, while a NetworkError keeps 'b' and 'c'. After
  // an IgnoreError 'b' stays at the head, which ends the run before 'c' although it counts as a
  // success.
  it.each([
    ['NetworkError', 'error', 'abbb', 'bc', [1000, 2000]],
    ['RetryableError', 'error', 'abbb', '', [1000, 2000]],
    ['UnrecoverableError', 'error', 'ab', '', []],
    ['SuccessError', 'success', 'abc', '', []],
    ['IgnoreError', 'success', 'ab', 'bc', []],
  ] as const)('after a %s ends with "%s"', async (kind, status, attempts, left, waits) => {
    const { queue, sent, sleep, syncer } = await createSyncer(kind);
    expect((await syncer.syncAll()).status).toBe(status);
    expect([sent.join(''), await list(queue), sleep.mock.calls.flat()]).toEqual([attempts, left, waits]);
  });

  it('leaves the queue to a run that is going on', async () => {
    const { sent, syncer } = await createSyncer('SuccessError');
    // The second call finds the lock taken and gets null, which `syncAll` turns into 'progress'.
    // Each item is therefore sent once.
    const [, second] = await Promise.all([syncer.syncAll(), syncer.syncAll()]);
    expect([second, sent]).toEqual([{ status: 'progress' }, ['a', 'b', 'c']]);
  });
});
