import { randomUUID } from 'node:crypto';
import type { Database } from 'node-sqlite3-wasm';
import { isError, isObject, isString } from '@/foundation/guards';
import { type AccessMode, AccessQueue } from './access-queue';
import { openDatabaseFile } from './database-file';
import { rewriteLimitedChange } from './limited-changes';
import { getResultCode } from './sqlite-errors';

/** A page that was closed in the middle of a transaction must not keep the others out for good. */
const IDLE_LIMIT_MS = 10_000;

export type SqlRow = Record<string, unknown>;

export interface SqlAnswer {
  data?: SqlRow[];
  transactionId?: string;
  isError?: true;
  error?: { type: string; code: number; text: string };
}

export interface SqlHandler {
  /** Answers a "DB::" message; failures are answers too. */
  handle(type: string, payload: unknown): Promise<SqlAnswer>;
  close(): void;
}

interface OpenTransaction {
  mode: AccessMode;
  leave: () => void;
  idleTimer: NodeJS.Timeout;
}

function readText(payload: object, member: string): string {
  const value: unknown = Reflect.get(payload, member);
  if (isString(value)) return value;
  throw new TypeError(`The message has no ${member}`);
}

function readMode(payload: object): AccessMode {
  return Reflect.get(payload, 'mode') === 'readonly' ? 'readonly' : 'readwrite';
}

/** Whole numbers too big for a number arrive as such all the same, as in any JSON answer. */
function toJsonRow(row: object): SqlRow {
  return Object.fromEntries(
    Object.entries(row).map(([column, value]) => [column, typeof value === 'bigint' ? Number(value) : value]),
  );
}

/**
 * Keeps the native app's database. Only one connection at a time may touch the file in this build of SQLite,
 * so transactions take turns: readers together, writers one by one.
 */
class NativeDatabase implements SqlHandler {
  private readonly directory: string;
  private readonly queue = new AccessQueue();
  private readonly transactions = new Map<string, OpenTransaction>();
  private database: Database | undefined;
  private isClosed = false;

  constructor(directory: string) {
    this.directory = directory;
  }

  async handle(type: string, payload: unknown): Promise<SqlAnswer> {
    const request = isObject(payload) ? payload : {};
    try {
      return await this.answer(type, request);
    } catch (error) {
      const text = isError(error) ? error.message : String(error);
      const { transactionId } = request;
      return {
        isError: true,
        error: { type: 'SQLITE', code: getResultCode(error), text },
        ...(isString(transactionId) ? { transactionId } : {}),
      };
    }
  }

  close(): void {
    for (const id of this.transactions.keys()) this.end(id, 'ROLLBACK');
    this.database?.close();
    this.database = undefined;
    this.isClosed = true;
  }

  private async answer(type: string, request: object): Promise<SqlAnswer> {
    switch (type) {
      case 'DB::BeginTransaction':
        return { transactionId: await this.begin(readMode(request)) };
      case 'DB::CommitTransaction':
        this.end(readText(request, 'transactionId'), 'COMMIT');
        return {};
      case 'DB::RollbackTransaction':
        this.end(readText(request, 'transactionId'), 'ROLLBACK');
        return {};
      case 'DB::ExecuteSelectQuery':
      case 'DB::ExecuteQuery':
        this.getTransaction(readText(request, 'transactionId')).idleTimer.refresh();
        return { data: this.run(readText(request, 'query')) };
      case 'DB::ExecuteQueryNoTransaction': {
        const leave = await this.queue.enter(readMode(request));
        try {
          return { data: this.run(readText(request, 'query')) };
        } finally {
          leave();
        }
      }
      default:
        throw new Error(`Unknown message ${type}`);
    }
  }

  private async begin(mode: AccessMode): Promise<string> {
    const leave = await this.queue.enter(mode);
    try {
      // Readers need none: nobody writes while they read.
      if (mode === 'readwrite') this.open().exec('BEGIN IMMEDIATE');
    } catch (error) {
      leave();
      throw error;
    }
    const id = randomUUID();
    const idleTimer = setTimeout(() => this.end(id, 'ROLLBACK'), IDLE_LIMIT_MS).unref();
    this.transactions.set(id, { mode, leave, idleTimer });
    return id;
  }

  private end(id: string, how: 'COMMIT' | 'ROLLBACK'): void {
    const { mode, leave, idleTimer } = this.getTransaction(id);
    this.transactions.delete(id);
    clearTimeout(idleTimer);
    try {
      if (mode === 'readwrite') this.endWriting(how);
    } finally {
      leave();
    }
  }

  private endWriting(how: 'COMMIT' | 'ROLLBACK'): void {
    const database = this.open();
    try {
      // After some failures, such as a full disk, SQLite has rolled back already.
      if (how === 'COMMIT' || database.inTransaction) database.exec(how);
    } catch (error) {
      if (database.inTransaction) database.exec('ROLLBACK');
      throw error;
    }
  }

  private getTransaction(id: string): OpenTransaction {
    const transaction = this.transactions.get(id);
    if (transaction) return transaction;
    throw new Error(`There is no open transaction ${id}`);
  }

  private run(query: string): SqlRow[] {
    return this.open().all(rewriteLimitedChange(query)).map(toJsonRow);
  }

  private open(): Database {
    if (this.isClosed) throw new Error('The database is closed');
    this.database ??= openDatabaseFile(this.directory);
    return this.database;
  }
}

/** The native side of the "DB::" messages over a real SQLite, kept in a file of the directory. */
export function createSqlHandler({ directory }: { directory: string }): SqlHandler {
  return new NativeDatabase(directory);
}
