/*
 * The part of a database that does not depend on its engine: subclasses open it and create the
 * stores, while this class keeps one store per table and gives their failures a common way out. A
 * store's error goes through handleError, which wraps and logs it, then throws it or hands it to
 * onDatabaseError. The field place starts as the plain name, and a subclass may move it aside,
 * which also decides how a schema change is reported.
 */
import type { Database, DatabaseInit, DatabaseLogger } from './database';
import { DatabaseError } from './database-error';
import { routeStoreErrors, type StoreErrorHandler } from './store-base';
import type { ColumnTypes, Schemas, Tables } from './table-schema';
import type { TableStore } from './table-store';

export const DEFAULT_INIT_TIMEOUT_MS = 30_000;

export abstract class BaseDatabase<T extends Tables<T>> implements Database<T> {
  protected readonly init: DatabaseInit<T>;
  readonly logger: DatabaseLogger;
  /** The name under which its tables lie. */
  protected place: string;
  private readonly stores: { [K in keyof T]?: TableStore<T[K]> } = {};

  constructor(init: DatabaseInit<T>) {
    this.init = init;
    this.logger = init.logger ?? globalThis.console;
    this.place = init.name;
  }

  abstract get logName(): string;
  abstract open(): Promise<unknown>;
  abstract delete(): Promise<void>;
  abstract transformedTableName(table: string): string;
  abstract tableColumnDataTypes(table: keyof T & string): ColumnTypes;
  protected abstract createStore<K extends keyof T & string>(table: K): TableStore<T[K]>;

  get name(): string {
    return this.init.name;
  }

  get version(): number {
    return this.init.version;
  }

  get schema(): Schemas<T> {
    return this.init.schema;
  }

  use<K extends keyof T & string>(table: K): TableStore<T[K]> {
    // The error routing is put on once, when the table is first used; later calls get the same
    // wrapped store.
    const store = this.stores[table] ?? routeStoreErrors(this.createStore(table), this.handleError);
    this.stores[table] = store;
    return store;
  }

  async clear(tables?: readonly string[]): Promise<void> {
    // Without a list all tables are emptied, with an empty list none; names that the schema lacks
    // are passed over.
    const names = this.tableNames().filter((name) => !tables || tables.includes(name));
    await Promise.all(names.map((name) => this.use(name).clear()));
  }

  /** A newer build has made the tables its own, and will be back: they are not for this one to read, nor to drop. */
  protected moveBeside(): void {
    // The name "mail" at version 3 gives "mail v3", while the name getter still answers "mail".
    this.place = `${this.name} v${this.version}`;
    this.logger.warn(`${this.logName} is older than the stored one. Keep to "${this.place}"`);
  }

  protected tellSchemaChange(oldVersion: number, newVersion: number | null): void {
    // Goes by place alone, not by the two numbers, so moveBeside has to run before this for a
    // downgrade to be told as one.
    const action = this.place === this.name ? 'upgraded' : 'downgraded';
    this.init.onSchemaChanged?.({ oldVersion, newVersion, action });
  }

  protected tableNames(): (keyof T & string)[] {
    const names: (keyof T & string)[] = [];
    for (const name in this.schema) names.push(name);
    return names;
  }

  /**
   * An arrow function, because it is handed over as a bare value in use() and still needs its
   * this.
   */
  readonly handleError: StoreErrorHandler = (cause) => {
    const error = cause instanceof DatabaseError ? cause : new DatabaseError(cause, this.logName);
    this.logger.error(error.stack || `${error.name}: ${error.message}`, { error });
    if (!this.init.onDatabaseError) throw error;
    this.init.onDatabaseError(error);
  };
}
