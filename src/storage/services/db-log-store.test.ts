/*
 * Runs the log store against a real table, and the detail converter on its own. Each test gets a
 * new database under a fake clock, so write delays and hourly cuts can be triggered by moving
 * time. The store works in the background and logEntry returns nothing to await, hence the many
 * waitFor calls that poll the table until the result is there.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { createDatabase, type TableStore } from '@/storage/db';
import { createDbLogStore, type DbLogStoreOptions, getLogStoreSchema, type LogRecord } from './db-log-store';
import { toJsonSafeLogDetail } from './json-safe-log-detail';

const silent = { debug() {}, info() {}, warn() {}, error() {} };
const NOW = new Date('2026-12-26T12:00:00Z').getTime();
let databaseCount = 0;
let store: TableStore<LogRecord>;

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'], now: NOW });
  // A new name for each test, so that no lines are left over from the one before.
  databaseCount += 1;
  store = createDatabase('idb', {
    name: `logger-${databaseCount}`,
    version: 1,
    schema: { logger: getLogStoreSchema() },
    logger: silent,
  }).use('logger');
});

afterEach(() => vi.useRealTimers());

function makeLines(count: number): LogRecord[] {
  return Array.from({ length: count }, (_, index) => ({
    uid: `${index}`,
    ts: NOW - count + index,
    level: 'info',
    detail: index,
  }));
}

function openLog(options: Partial<DbLogStoreOptions> = {}) {
  return createDbLogStore({ store, ...options });
}

async function readDetails(): Promise<unknown[]> {
  return (await store.find({ index: 'tsIndex' })).map(({ detail }) => detail);
}

describe('createDbLogStore', () => {
  it('writes lines together after a while, and at once with an error', async () => {
    const put = vi.spyOn(store, 'put');
    const log = openLog({ logLevel: ['info', 'error'] });
    for (let line = 0; line < 10; line += 1) log.logEntry({ level: 'info', detail: line });
    log.logEntry({ level: 'debug', detail: 'not wanted' });
    expect(put).not.toHaveBeenCalled();
    // Lines still in memory count as entries, though nothing has been written.
    expect(await log.getEntries()).toHaveLength(10);
    vi.advanceTimersByTime(1000);
    await vi.waitFor(async () => expect(await readDetails()).toHaveLength(10));
    expect(put).toHaveBeenCalledTimes(1);

    // Both lines get their own ts because equal times would be ordered by the random uid.
    log.logEntry({ level: 'info', detail: 'before', ts: NOW + 1 });
    log.logEntry({ level: 'error', detail: undefined, ts: NOW + 2 });
    await vi.waitFor(async () => expect((await readDetails()).slice(10)).toEqual(['before', null]));
  });

  it.each([
    ['few too many', 130, 100],
    ['most of them', 300, 100],
    ['none', 90, 100],
  ])('keeps the newest lines when there are %s', async (_name, count, kept) => {
    await store.put(makeLines(count));
    // The first cut starts in the constructor and runs to its end despite destroy, which only
    // prevents the next one.
    openLog({ keepMaxRecords: 100 }).destroy();
    const left = Math.min(count, kept);
    await vi.waitFor(async () => expect(await store.count()).toBe(left));
    expect((await readDetails())[0]).toBe(count - left);
  });

  it('deletes what is older than a day, now and every hour', async () => {
    const [old, fresh] = makeLines(2);
    await store.put([
      { ...old!, ts: NOW - 90_000_000 },
      { ...fresh!, ts: NOW - 86_000_000 },
    ]);
    openLog();
    await vi.waitFor(async () => expect(await store.count()).toBe(1));
    // The next cut is scheduled only after the first has finished, so a single step of the clock
    // could come too early. The fresh line is 400,000 ms short of a day, and one hour is enough to
    // pass it.
    await vi.waitFor(async () => {
      vi.advanceTimersByTime(3_600_000);
      expect(await store.count()).toBe(0);
    });
  });

  it('tells of failed writes and goes on, until it is stopped', async () => {
    const onError = vi.fn();
    const log = openLog({ onError });
    // Only the first write fails; its batch is reported and dropped, not tried again.
    vi.spyOn(store, 'put').mockRejectedValueOnce(new Error('disk full'));
    log.logEntry({ level: 'error', detail: 'lost' });
    await vi.waitFor(() => expect(onError).toHaveBeenCalledOnce());
    log.logEntry({ level: 'error', detail: 'kept' });
    await vi.waitFor(async () => expect(await readDetails()).toEqual(['kept']));
    log.logEntry({ level: 'info', detail: 'in memory' });
    log.destroy();
    log.logEntry({ level: 'error', detail: 'after the end' });
    // Goes well past the write delay of 1000 ms, to show that no timer is left to store the
    // dropped line.
    vi.advanceTimersByTime(10_000);
    expect(await log.getEntries()).toHaveLength(1);
  });
});

describe('toJsonSafeLogDetail', () => {
  const error = new TypeError('broken');
  const described = { name: 'TypeError', message: 'broken', stack: error.stack };
  const cycle: Record<string, unknown> = {};
  cycle.self = cycle;

  // JSON.stringify alone would turn an error into an empty object, so its name, message and stack
  // are expected explicitly.
  it.each<[string, unknown, unknown]>([
    ['an error', error, described],
    ['an error in a record', { err: error, key: 1 }, { err: described, key: 1 }],
    ['an error in a record with a cycle', { error, cycle }, { error: described }],
    [
      'arguments',
      { args: [error, { e: error }, cycle] },
      { args: [described, { e: described }, '<Non serializable value>'] },
    ],
    ['a date', new Date(0), '1970-01-01T00:00:00.000Z'],
    ['a cycle', cycle, '<Non serializable value>'],
  ])('keeps %s', (_name, detail, expected) => {
    expect(toJsonSafeLogDetail(detail)).toEqual(expected);
  });
});
