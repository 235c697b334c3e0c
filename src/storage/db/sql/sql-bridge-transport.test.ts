/*
 * Drives the transport against a bridge that answers from a timer, and compares the messages sent,
 * in order, with what a transaction should look like: one begin, statements that carry its id,
 * then a commit or a rollback. Answers and automatic commits both come from timers, while awaiting
 * code goes on in between, so the order of turns matters to these tests. The last part checks how
 * bridge errors become short codes and messages.
 */
import { describe, expect, it, vi } from 'vitest';
import { DatabaseError } from '../database-error';
import { SqlBridgeError } from '../sql-bridge-error';
import { SqlBridgeTransport } from './sql-bridge-transport';

/**
 * Shared by the transports below and not cleared here, so the search for hidden text also covers
 * the calls of earlier cases.
 */
const logger = { debug: vi.fn(), info: vi.fn(), warn: vi.fn(), error: vi.fn() };

const nextTurn = () => new Promise((resolve) => setTimeout(resolve, 0));

/** Answers every message on the next turn, or with the answer given for its type. */
function openTransport(answers: Record<string, unknown> = {}) {
  const sent: string[] = [];
  const transport = new SqlBridgeTransport({
    logger,
    bridge: {
      send: async (type, payload) => {
        // Noted before the wait, so the list holds the order of sending, not of answering.
        sent.push(`${type.replace('DB::', '')} ${JSON.stringify(payload)}`);
        await nextTurn();
        return answers[type] ?? { transactionId: '7', data: [] };
      },
    },
  });
  return { sent, transport };
}

describe('SqlBridgeTransport', () => {
  it('shares one transaction between statements that follow each other', async () => {
    const { sent, transport } = openTransport();
    const transaction = transport.startTransaction('readwrite');
    await Promise.all([
      transport.execWriteQuery({ query: 'A' }, { transaction }),
      transport.execReadQuery({ query: 'B' }, { transaction }),
    ]);
    // C starts before the commit timers of A and B fire, so those commits find it running and send
    // nothing; its own timer sends the single commit.
    await transport.execWriteQuery({ query: 'C' }, { transaction });
    await nextTurn();
    expect(sent).toEqual([
      'BeginTransaction {"mode":"readwrite"}',
      'ExecuteQuery {"query":"A","transactionId":"7"}',
      'ExecuteSelectQuery {"query":"B","transactionId":"7"}',
      'ExecuteQuery {"query":"C","transactionId":"7"}',
      'CommitTransaction {"transactionId":"7"}',
    ]);
  });

  it('leaves a manual transaction to its owner', async () => {
    const { sent, transport } = openTransport();
    // Rolling back before anything began sends nothing, which the count of two messages further
    // down relies on.
    await transport.startTransaction('readwrite', 'manual').rollback();
    const transaction = transport.startTransaction('readwrite', 'manual');
    const statement = transport.execWriteQuery({ query: 'A' }, { transaction });
    await transaction.begin();
    // Waits in microtasks alone: a timer would let the answer in, and the commit below must come
    // while the statement still runs.
    while (sent.length < 2) await Promise.resolve();
    await transaction.commit();
    expect(sent.at(-1)).toContain('ExecuteQuery');
    await statement;
    await nextTurn();
    expect(sent).toHaveLength(2);
    await transaction.commit();
    expect(sent.at(-1)).toBe('CommitTransaction {"transactionId":"7"}');
  });

  it('rolls back what could not be committed, so that others can write', async () => {
    const busy = { isError: true, error: { type: 1, code: 5, text: 'database is locked' } };
    const { sent, transport } = openTransport({ 'DB::CommitTransaction': busy });
    const changing = transport.runInTransaction((transaction) =>
      transport.execWriteQuery({ query: 'A' }, { transaction }),
    );
    // The commit message is sent without a transaction object, so send itself does not roll back
    // here; whoever completes the transaction has to.
    await expect(changing).rejects.toThrow('database is locked');
    expect(sent.at(-1)).toBe('RollbackTransaction {"transactionId":"7"}');
  });

  // The word "Can't" keeps its quote, since only a quote after a bracket, comma or equals sign
  // starts a hidden value.
  it.each([
    [
      'a refused statement',
      { isError: true, transactionId: '7', error: { type: 1, code: 19, text: 'taken' } },
      '[1:19] taken',
    ],
    [
      'a refusal that repeats the statement',
      { isError: true, error: { type: 1, code: 5, text: "Can't lock: INSERT INTO t VALUES ('secret')" } },
      "[1:5] Can't lock: INSERT INTO t VALUES (…",
    ],
    ['an error without details', { isError: true }, '[UNKNOWN:NO_CODE] Unknown error'],
    ['no answer at all', 'nothing', 'DB::ExecuteQuery got no answer'],
  ])('rolls back after %s', async (_name, answer, message) => {
    const { sent, transport } = openTransport({ 'DB::ExecuteQuery': answer });
    await expect(transport.execWriteQuery({ query: "INSERT 'secret'" })).rejects.toThrow(message);
    expect(sent.at(-1)).toBe('RollbackTransaction {"transactionId":"7"}');
    expect(JSON.stringify([logger.error.mock.calls, logger.debug.mock.calls])).not.toContain('secret');
  });
});

describe('DatabaseError', () => {
  // A name needs type 1 and a known code: the text '19' counts like the number, 99 gives NO_CODE,
  // and a plain error's message is not searched for one.
  it.each([
    [new SqlBridgeError({ type: 5, code: 19 }), 'NO_CODE'],
    [new SqlBridgeError({ type: 4, code: 19 }), 'UNKNOWN'],
    [new SqlBridgeError({ type: 1, code: '19' }), 'SQLITE_CONSTRAINT'],
    [new SqlBridgeError({ type: 1, code: 99 }), 'NO_CODE'],
    [new Error('SQLITE_FULL'), 'NO_CODE'],
  ])('names the code of %s', (error, code) => {
    expect(new DatabaseError(error).code).toBe(code);
  });

  it('tells what failed, where, and not more than 500 characters of it', () => {
    const error = new SqlBridgeError({ type: 1, code: 19, text: 'taken', cause: { transactionId: '7' } });
    expect(new DatabaseError(error, 'Database "a"').message).toBe(
      'SQLITE_CONSTRAINT\n\tSqlBridgeError: [1:19] taken\n\tTransactionId: 7\n\tDetails: Database "a"',
    );
    expect(DatabaseError.sanitizeErrorMessage('x'.repeat(600))).toBe(`${'x'.repeat(499)}…`);
    expect(DatabaseError.sanitizeErrorMessage({ reason: 1 })).toBe('{"reason":1}');
  });
});
