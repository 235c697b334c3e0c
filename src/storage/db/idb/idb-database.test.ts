/*
 * Exercises the database and its stores through real calls: cursor walks, an early commit, an
 * aborted upgrade, an opening that never answers and a transaction stuck behind another. The tests
 * use different database names, so no records carry over between them. Where a time limit is at
 * stake, fake timers are moved forward by exactly that limit.
 */
import { expect, it, vi } from 'vitest';
import { sleep } from '@/foundation/async';
import { TableSchema } from '../table-schema';
import { IdbDatabase } from './idb-database';
import { IdbStore } from './idb-store';

interface Note {
  id: number;
  isDone: boolean;
}

const logger = { debug: vi.fn(), info: vi.fn(), warn: vi.fn(), error: vi.fn() };

function open(name: string, onSchemaChanged?: () => void) {
  const schema = { note: TableSchema.describe<Note>().setPrimaryKey('id') };
  return new IdbDatabase<{ note: Note }>({ name, version: 1, schema, logger, onSchemaChanged });
}

it('walks over a window of the matching records, and changes them through the cursor', async () => {
  const database = open('walk');
  const { note: schema } = database.schema;
  const notes = new IdbStore<Note>({ name: 'note', schema, getDb: () => database.open() });
  await notes.put([1, 2, 3, 4, 5, 6, 7, 8].map((id) => ({ id, isDone: id % 2 === 0 })));
  // The even ids 2, 4, 6 and 8 pass the filter; the offset skips 2 and the limit takes 4 and 6, so
  // 8 stays.
  const query = { filter: ({ isDone }: Note) => isDone, offset: 1, limit: 2 };
  await notes.iterate('readwrite', query, ({ cursor }) => cursor.delete());
  expect((await notes.find()).map(({ id }) => id)).toEqual([1, 2, 3, 5, 7, 8]);

  // The exception comes after the delete was requested, and the abort that follows takes it back:
  // six records remain.
  const failing = notes.iterate('readwrite', {}, ({ cursor }) => {
    cursor.delete();
    throw new Error('Changed my mind');
  });
  await expect(failing).rejects.toThrow('Changed my mind');
  expect(await notes.count()).toBe(6);
});

it('has handed over what has to outlive the page by the end of the call', async () => {
  const schema = { note: TableSchema.describe<Note>().setPrimaryKey('id').setSafeAtOnce() };
  const database = new IdbDatabase<{ note: Note }>({ name: 'hasty', version: 1, schema, logger });
  // Opened beforehand, so that `put` finds the connection at hand and reaches `commit` without
  // giving up its turn.
  await database.open();
  const commit = vi.spyOn(IDBTransaction.prototype, 'commit');
  const putting = database.use('note').put([{ id: 1, isDone: false }]);
  expect(commit).toHaveBeenCalledOnce();
  commit.mockRestore();
  await putting;
  expect(await database.use('note').count()).toBe(1);
});

it('tells of an aborted upgrade once, to whoever opens', async () => {
  const unhandled = vi.fn();
  process.once('unhandledRejection', unhandled);
  const database = open('aborted', () => {
    throw new Error('No room');
  });
  await expect(database.open()).rejects.toThrow();
  // Leaves the runtime time to report a rejection that nobody has handled.
  await sleep(20);
  process.off('unhandledRejection', unhandled);
  expect(unhandled).not.toHaveBeenCalled();
});

it('ends what waits for a database that never opens', async () => {
  vi.useFakeTimers();
  vi.spyOn(indexedDB, 'open').mockReturnValue(new IDBOpenDBRequest());
  const notes = open('silent').use('note');
  // The expectation is attached before the clock moves, so the rejection has a handler when it
  // comes.
  const counting = expect(notes.count()).rejects.toThrow('timed out after 30000ms');
  await vi.advanceTimersByTimeAsync(30_000);
  await counting;
  // The first request is still pending, so this call waits only 1000 ms and gets the same error.
  const next = expect(notes.count()).rejects.toThrow('timed out');
  await vi.advanceTimersByTimeAsync(1000);
  await next;
  vi.useRealTimers();
});

it('gives up a change that waits behind a frozen web view, and does not make it later', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const database = open('frozen');
  const notes = database.use('note');
  const store = (await database.open()).transaction('note', 'readwrite').objectStore('note');
  let isFrozen = true;
  // A further request from within the success handler keeps this transaction alive, and later
  // writes to the same store have to queue behind it.
  const keepOpen = () => {
    if (isFrozen) store.count().onsuccess = keepOpen;
  };
  keepOpen();

  // The first wait runs to the full limit and marks the connection as silent, which shortens the
  // second to 1000 ms.
  for (const limitMs of [20_000, 1000]) {
    const change = expect(notes.put([{ id: limitMs, isDone: true }])).rejects.toThrow(`after ${limitMs}ms`);
    await vi.advanceTimersByTimeAsync(limitMs);
    await change;
  }
  isFrozen = false;
  await notes.put([{ id: 1, isDone: true }]);
  // Ids 20000 and 1000 would show up here if the changes given up had merely been postponed.
  expect((await notes.find()).map(({ id }) => id)).toEqual([1]);
  vi.useRealTimers();
});
