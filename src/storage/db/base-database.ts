import type { Database, DatabaseInit, DatabaseLogger } from './database';
import { DatabaseError } from './database-error';
import type { StoreErrorHandler } from './store-base';
import type { ColumnTypes, Schemas, Tables } from './table-schema';
import type { TableStore } from './table-store';

export const DEFAULT_INIT_TIMEOUT_MS = 30_000;

export abstract class BaseDatabase<T extends Tables<T>> implements Database<T> {
  protected readonly init: DatabaseInit<T>;
  readonly logger: DatabaseLogger;

  constructor(init: DatabaseInit<T>) {
    this.init = init;
    this.logger = init.logger ?? globalThis.console;
  }

  abstract get logName(): string;
  abstract open(): Promise<unknown>;
  abstract use<K extends keyof T & string>(table: K): TableStore<T[K]>;
  abstract delete(): Promise<void>;
  abstract transformedTableName(table: string): string;
  abstract tableColumnDataTypes(table: keyof T & string): ColumnTypes;

  get name(): string {
    return this.init.name;
  }

  get version(): number {
    return this.init.version;
  }

  get schema(): Schemas<T> {
    return this.init.schema;
  }

  async clear(tables?: readonly string[]): Promise<void> {
    const names = this.tableNames().filter((name) => !tables || tables.includes(name));
    await Promise.all(names.map((name) => this.use(name).clear()));
  }

  protected tableNames(): (keyof T & string)[] {
    const names: (keyof T & string)[] = [];
    for (const name in this.schema) names.push(name);
    return names;
  }

  readonly handleError: StoreErrorHandler = (cause) => {
    const error = cause instanceof DatabaseError ? cause : new DatabaseError(cause, this.logName);
    this.logger.error(error.stack || `${error.name}: ${error.message}`, { error });
    if (!this.init.onDatabaseError) throw error;
    this.init.onDatabaseError(error);
  };
}
