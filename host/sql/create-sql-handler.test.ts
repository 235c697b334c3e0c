/*
 * Drives the SQL handler with "DB::" messages against a real SQLite file in a temporary directory
 * made for each test, and checks the rewriting of limited changes on plain text. Failures are read
 * from the answers, because the handler turns them into answers instead of rejecting. The order of
 * calls carries the meaning here: a writing transaction holds the turn until it ends, so what was
 * begun before decides who waits and who reads a snapshot.
 */
import { spawnSync } from 'node:child_process';
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { createSqlHandler, type SqlHandler } from './create-sql-handler';
import { rewriteLimitedChange } from './limited-changes';

let directory: string;
let handler: SqlHandler;

beforeEach(() => {
  directory = mkdtempSync(join(tmpdir(), 'calendar-sql-'));
  handler = createSqlHandler({ directory });
});

afterEach(() => {
  handler.close();
  rmSync(directory, { recursive: true });
});

/**
 * The mode counts only without a transaction. It is always readwrite, so even a SELECT sent this
 * way waits for the writer's turn.
 */
function run(query: string, transactionId?: string) {
  const type = transactionId ? 'DB::ExecuteQuery' : 'DB::ExecuteQueryNoTransaction';
  return handler.handle(type, { query, mode: 'readwrite', transactionId });
}

async function begin(mode = 'readwrite'): Promise<string | undefined> {
  return (await handler.handle('DB::BeginTransaction', { mode })).transactionId;
}

describe('createSqlHandler', () => {
  it('shows others what was committed, and lets them write one after the other', async () => {
    await run('CREATE TABLE t (x)');
    const count = async (): Promise<unknown> => {
      const message = { mode: 'readonly', query: 'SELECT count(*) AS n FROM t' };
      return (await handler.handle('DB::ExecuteQueryNoTransaction', message)).data?.[0]?.n;
    };
    const first = await begin();
    await run('INSERT INTO t VALUES (1)', first);
    // Not awaited: the turn comes only when the first transaction ends.
    const second = begin();
    const reading = await begin('readonly');
    expect(await count()).toBe(0);
    await handler.handle('DB::CommitTransaction', { transactionId: first });
    // The commit expired the shared snapshot, but it stays open until this reader leaves, so it
    // still shows 0 rows.
    expect(await run('SELECT count(*) AS n FROM t', reading)).toEqual({ data: [{ n: 0 }] });
    expect(await count()).toBe(1);

    await run('DELETE FROM t', await second);
    await handler.handle('DB::CommitTransaction', { transactionId: reading });
    await handler.handle('DB::RollbackTransaction', { transactionId: await second });
    expect(await count()).toBe(1);
  });

  it('ends a transaction that its page has forgotten', async () => {
    // Must come before begin, or the idle timer would be a real one that advancing the clock does
    // not reach.
    vi.useFakeTimers();
    await run('CREATE TABLE t (x)');
    const transactionId = await begin();
    await run('INSERT INTO t VALUES (1)', transactionId);
    const waiting = run('SELECT count(*) AS n FROM t');
    await vi.advanceTimersByTimeAsync(10_000);
    expect(await waiting).toEqual({ data: [{ n: 0 }] });
    vi.useRealTimers();
    expect(await run('INSERT INTO t VALUES (2)', transactionId)).toMatchObject({
      isError: true,
      transactionId,
    });
  });

  it.each([
    ['a taken key', 'INSERT INTO t VALUES (1)', 19],
    ['a missing table', 'SELECT * FROM nowhere', 1],
    ['a full disk', `INSERT INTO t VALUES (2), (hex(zeroblob(100000)))`, 13],
  ])('answers %s with its code', async (_name, query, code) => {
    await run('CREATE TABLE t (x PRIMARY KEY)');
    await run('INSERT INTO t VALUES (1)');
    // Ten pages of the default 4096 bytes hold 40960, far less than the 200000 characters that hex
    // makes of 100000 bytes.
    await run('PRAGMA max_page_count = 10');
    expect(await run(query)).toMatchObject({ isError: true, error: { code } });
    // The row 2 of the failed insert is gone too: a statement is stored whole or not at all.
    expect(await run('SELECT x FROM t')).toEqual({ data: [{ x: 1 }] });
  });

  it('opens a file whose owner was killed, and none that is in use', async () => {
    await run('CREATE TABLE t (x)');
    handler.close();
    const file = join(directory, 'native.sqlite');
    mkdirSync(`${file}.lock`);
    // The parent process is certainly running and is not this one, so the lock counts as held.
    writeFileSync(`${file}.owner`, String(process.ppid));
    handler = createSqlHandler({ directory });
    expect(await run('SELECT * FROM t')).toMatchObject({
      error: { text: `The database is in use by process ${process.ppid}` },
    });

    // Has exited by the time spawnSync returns, so its lock is stale. The same handler can try
    // again, since a failed opening leaves it without a database.
    const { pid } = spawnSync('true');
    writeFileSync(`${file}.owner`, String(pid));
    expect(await run('SELECT * FROM t')).toEqual({ data: [] });
  });
});

describe('rewriteLimitedChange', () => {
  it.each([
    [
      `DELETE FROM t WHERE "ts" < 5 ORDER BY "ts" asc LIMIT 1;`,
      `DELETE FROM t WHERE rowid IN (SELECT rowid FROM t WHERE "ts" < 5 ORDER BY "ts" asc LIMIT 1) `,
    ],
    [
      `UPDATE t SET "data" = 'WHERE '' LIMIT' WHERE (a = (SELECT 1 LIMIT 1)) RETURNING * LIMIT -1 OFFSET 2`,
      `UPDATE t SET "data" = 'WHERE '' LIMIT' WHERE rowid IN (SELECT rowid FROM t WHERE (a = (SELECT 1 LIMIT 1)) LIMIT -1 OFFSET 2) RETURNING * `,
    ],
    [`UPDATE t SET a = ' LIMIT 1'`, `UPDATE t SET a = ' LIMIT 1'`],
    ['SELECT * FROM t LIMIT 1', 'SELECT * FROM t LIMIT 1'],
  ])('%s', (statement, expected) => {
    expect(rewriteLimitedChange(statement)).toBe(expected);
  });
});
