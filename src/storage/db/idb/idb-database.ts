/*
 * Opens one IndexedDB connection on demand and shares it among the stores of the database. `open`
 * hands out a single promise, `connect` puts a time limit on it, and `request` does the opening
 * and rebuilds the stores when the version changes. `connection` and `opened` are cleared together
 * when the connection is deleted, terminated or given up for another version, so the next call
 * opens again.
 */
import { deleteDB, type IDBPDatabase, openDB, unwrap } from 'idb';
import { createOpenPromise, TimeoutError, withTimeout } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { BaseDatabase, DEFAULT_INIT_TIMEOUT_MS } from '../base-database';
import type { ColumnTypes, KeyPath, Tables } from '../table-schema';
import { IdbStore } from './idb-store';

/** How long a call waits for an opening that others have waited for in vain. */
const BLOCKED_WAIT_MS = 1000;

interface OpenOptions {
  /** Whatever is stored when absent. */
  version?: number;
}

/**
 * A compound path becomes a new array, and IndexedDB builds its keys with the members in that
 * order.
 */
function toIdbKeyPath(keyPath: KeyPath): string | string[] {
  return typeof keyPath === 'string' ? keyPath : [...keyPath];
}

/** A database of the web view or the worker. */
export class IdbDatabase<T extends Tables<T>> extends BaseDatabase<T> {
  /**
   * Pending or open; undefined before the first call and after a failure or loss.
   */
  private connection: Promise<IDBDatabase> | undefined;
  /** The same once it is there. */
  private opened: IDBDatabase | undefined;
  /**
   * Set while a request that callers have given up on is still pending; `settle` removes it.
   */
  private blockedOpening: { opening: Promise<IDBDatabase>; error: Error } | undefined;

  get logName(): string {
    return `Database "${this.name}" version (${this.version})`;
  }

  /**
   * The options count only for the call that starts the opening; later ones share its connection.
   */
  open(options: OpenOptions = { version: this.version }): Promise<IDBDatabase> {
    if (this.blockedOpening) {
      // The request stays in the browser's queue: another one would only wait behind it, and without a limit.
      const { opening, error } = this.blockedOpening;
      return withTimeout(opening, BLOCKED_WAIT_MS, { createError: () => error });
    }
    this.connection ??= this.connect(options);
    return this.connection;
  }

  protected createStore<K extends keyof T & string>(table: K): IdbStore<T[K]> {
    return new IdbStore<T[K]>({
      name: table,
      schema: this.schema[table],
      // Handing over the plain connection, not a promise, lets a store place its requests in the
      // same turn.
      getDb: () => this.opened ?? this.open(),
    });
  }

  async delete(): Promise<void> {
    const connection = this.connection;
    // Forgotten before the first wait, so that a call made meanwhile is not given the connection
    // about to close.
    this.forget();
    try {
      (await connection?.catch(noop))?.close();
      await deleteDB(this.place);
    } catch (cause) {
      const error = new Error(`Failed to delete database "${this.name}" (version ${this.version})`);
      error.cause = cause;
      throw error;
    }
  }

  transformedTableName(table: string): string {
    return table;
  }

  tableColumnDataTypes(table: keyof T & string): ColumnTypes {
    return this.schema[table].dtypes ?? {};
  }

  private connect(options: OpenOptions): Promise<IDBDatabase> {
    const blocked = createOpenPromise<never>();
    // Called by a blocked upgrade or by the timer, both in a later turn, when `opening` is
    // assigned. If both happen, callers keep the first error and `blockedOpening` ends up with the
    // second.
    const giveUp = (error: Error): void => {
      this.blockedOpening = { opening, error };
      blocked.reject(error);
    };
    const opening = this.request(options, giveUp);
    // Some browsers never answer, and whatever waits for the database would never end.
    const { initTimeout = DEFAULT_INIT_TIMEOUT_MS } = this.init;
    const timer = setTimeout(
      () => giveUp(new TimeoutError(initTimeout, `${this.logName} open`)),
      initTimeout,
    );
    // Losing the race ends only the wait: the request itself goes on.
    const connection = Promise.race([opening, blocked.promise]);
    const settle = (db?: IDBDatabase): void => {
      clearTimeout(timer);
      // Fails when `forget` ran in the meantime, so a late answer cannot bring a dropped
      // connection back. On success `opening` replaces the raced promise, which may have been
      // rejected by the time limit already.
      if (this.connection === connection) {
        // A failure is forgotten, so that the next call opens again.
        this.connection = db && opening;
        this.opened = db;
      }
      if (this.blockedOpening?.opening === opening) this.blockedOpening = undefined;
    };
    opening.then(settle, () => settle());
    return connection;
  }

  /**
   * Closes nothing, and leaves `blockedOpening` alone because its request is still queued.
   */
  private forget(): void {
    this.connection = undefined;
    this.opened = undefined;
  }

  private async request(options: OpenOptions, onBlocked: (error: Error) => void): Promise<IDBDatabase> {
    try {
      const db = await openDB(this.place, options.version, {
        blocked: (oldVersion, newVersion) => {
          const error = new Error(`${this.logName} blocked version (${oldVersion} -> ${newVersion})`);
          this.logger.error(error.message, { error });
          onBlocked(error);
        },
        upgrade: (upgraded, oldVersion, newVersion, transaction) => {
          // An upgrade that is aborted fails the opening, which is where it is told.
          transaction.done.catch(noop);
          // Comes before any store is dropped: an exception here aborts the upgrade with the old
          // stores intact.
          this.tellSchemaChange(oldVersion, newVersion);
          this.createStores(upgraded);
        },
        blocking: (oldVersion, newVersion) => this.giveWay(db, oldVersion, newVersion),
        terminated: () => this.forget(),
      });
      this.logger.info(`${this.logName} opened`, { stores: [...db.objectStoreNames] });
      return unwrap(db);
    } catch (error) {
      // IndexedDB reports a `VersionError` when the stored version is higher than the requested
      // one. Only then is the opening tried again, and the timer started in `connect` keeps
      // running across the attempts.
      if (!(error instanceof DOMException) || error.name !== 'VersionError') {
        this.logger.error(`${this.logName} error`, { error });
        throw error;
      }
    }
    this.moveBeside();
    return this.request(options, onBlocked);
  }

  /**
   * Records are not carried over: an upgrade drops all existing stores and creates those of the
   * schema empty.
   */
  private createStores(db: IDBPDatabase): void {
    for (const name of [...db.objectStoreNames]) {
      const fate =
        name in this.schema ? 'already exists -> delete with recreate' : 'doesnt exist in schema -> delete';
      this.logger.warn(`${this.logName} store "${name}" ${fate}`);
      db.deleteObjectStore(name);
    }
    for (const name of this.tableNames()) {
      const { primaryKey, indexes = {} } = this.schema[name];
      const store = db.createObjectStore(name, { keyPath: primaryKey && toIdbKeyPath(primaryKey) });
      for (const [index, { keyPath, unique = false, multiEntry }] of Object.entries(indexes)) {
        store.createIndex(index, toIdbKeyPath(keyPath), { unique, multiEntry });
      }
      this.logger.info(`${this.logName} store "${name}" created`, { primaryKey, indexes });
    }
  }

  /** Another tab or the worker changes the version: it has to wait until this connection is gone. */
  private giveWay(db: IDBPDatabase, oldVersion: number, newVersion: number | null): void {
    const change = `${this.logName} version change (${oldVersion} -> ${newVersion}).`;
    this.logger.warn(`${change} Close connection`);
    db.close();
    this.forget();
    // Null stands for a deletion, and reopening would create the database anew.
    if (newVersion === null) return;
    this.logger.warn(`${change} Reopen connection`);
    // Without a version it takes whatever the other side has stored, where the old number would be
    // refused.
    this.open({}).catch(noop);
  }
}
