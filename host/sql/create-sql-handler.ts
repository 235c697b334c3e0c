import { randomUUID } from 'node:crypto';
import type { Database } from 'node-sqlite3-wasm';
import { isError, isObject, isString } from '@/foundation/guards';
import { openDatabaseFile, openSnapshot } from './database-file';
import { rewriteLimitedChange } from './limited-changes';
import { SharedSnapshot } from './shared-snapshot';
import { getResultCode } from './sqlite-errors';
import { WriteTurns } from './write-turns';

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

/** One side's way to the data, until it leaves. */
interface Access {
  isWriting: boolean;
  database: Database;
  leave: () => void;
}

interface OpenTransaction extends Access {
  idleTimer: NodeJS.Timeout;
}

function readText(payload: object, member: string): string {
  const value: unknown = Reflect.get(payload, member);
  if (isString(value)) return value;
  throw new TypeError(`The message has no ${member}`);
}

/** Whole numbers too big for a number arrive as such all the same, as in any JSON answer. */
function toJsonRow(row: object): SqlRow {
  return Object.fromEntries(
    Object.entries(row).map(([column, value]) => [column, typeof value === 'bigint' ? Number(value) : value]),
  );
}

/** Only the first statement of a text is run, so its first word decides; comments and semicolons may precede it. */
const OTHER_FILE = /^(?:[\s;]|--[^\n]*\n|\/\*(?:[^*]|\*(?!\/))*\*\/)*(?:ATTACH\b|VACUUM\b[\s\S]*\bINTO\b)/i;

function run(database: Database, query: string): SqlRow[] {
  if (OTHER_FILE.test(query)) throw new Error('not authorized');
  return database.all(rewriteLimitedChange(query)).map(toJsonRow);
}

function endWriting(database: Database, how: 'COMMIT' | 'ROLLBACK'): void {
  try {
    // After some failures, such as a full disk, SQLite has rolled back already.
    if (how === 'COMMIT' || database.inTransaction) database.exec(how);
  } catch (error) {
    if (database.inTransaction) database.exec('ROLLBACK');
    throw error;
  }
}

/**
 * Keeps the native app's database. Only one connection at a time may touch the file in this build of SQLite, so
 * writers take turns, and whoever reads meanwhile gets a snapshot.
 */
class NativeDatabase implements SqlHandler {
  private readonly directory: string;
  private readonly turns = new WriteTurns();
  private readonly snapshot: SharedSnapshot;
  private readonly transactions = new Map<string, OpenTransaction>();
  private database: Database | undefined;
  private isClosed = false;

  constructor(directory: string) {
    this.directory = directory;
    this.snapshot = new SharedSnapshot(() => openSnapshot(directory));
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
    this.snapshot.expire();
    this.database?.close();
    this.database = undefined;
    this.isClosed = true;
  }

  private async answer(type: string, request: object): Promise<SqlAnswer> {
    switch (type) {
      case 'DB::BeginTransaction':
        return { transactionId: await this.begin(request) };
      case 'DB::CommitTransaction':
        this.end(readText(request, 'transactionId'), 'COMMIT');
        return {};
      case 'DB::RollbackTransaction':
        this.end(readText(request, 'transactionId'), 'ROLLBACK');
        return {};
      case 'DB::ExecuteSelectQuery':
      case 'DB::ExecuteQuery': {
        const { database, idleTimer } = this.getTransaction(readText(request, 'transactionId'));
        idleTimer.refresh();
        return { data: run(database, readText(request, 'query')) };
      }
      case 'DB::ExecuteQueryNoTransaction': {
        const { database, leave } = await this.enter(request);
        try {
          return { data: run(database, readText(request, 'query')) };
        } finally {
          leave();
        }
      }
      default:
        throw new Error(`Unknown message ${type}`);
    }
  }

  private async enter(request: object): Promise<Access> {
    if (Reflect.get(request, 'mode') === 'readonly') {
      if (this.turns.isWanted) return { isWriting: false, ...this.snapshot.read() };
      return { isWriting: false, database: this.open(), leave: this.turns.read() };
    }
    const leave = await this.turns.write();
    try {
      return {
        isWriting: true,
        database: this.open(),
        leave: () => {
          this.snapshot.expire();
          leave();
        },
      };
    } catch (error) {
      leave();
      throw error;
    }
  }

  private async begin(request: object): Promise<string> {
    const access = await this.enter(request);
    try {
      // Readers need none: nobody changes what they read.
      if (access.isWriting) access.database.exec('BEGIN IMMEDIATE');
    } catch (error) {
      access.leave();
      throw error;
    }
    const id = randomUUID();
    const idleTimer = setTimeout(() => this.end(id, 'ROLLBACK'), IDLE_LIMIT_MS).unref();
    this.transactions.set(id, { ...access, idleTimer });
    return id;
  }

  private end(id: string, how: 'COMMIT' | 'ROLLBACK'): void {
    const { isWriting, database, leave, idleTimer } = this.getTransaction(id);
    this.transactions.delete(id);
    clearTimeout(idleTimer);
    try {
      if (isWriting) endWriting(database, how);
    } finally {
      leave();
    }
  }

  private getTransaction(id: string): OpenTransaction {
    const transaction = this.transactions.get(id);
    if (transaction) return transaction;
    throw new Error(`There is no open transaction ${id}`);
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
