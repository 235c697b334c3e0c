import type { DatabaseError } from './database-error';
import type { ColumnTypes, Schemas, StoredRecord, Tables } from './table-schema';
import type { TableStore } from './table-store';

export interface DatabaseLogger {
  debug(message: string, detail?: unknown): void;
  info(message: string, detail?: unknown): void;
  warn(message: string, detail?: unknown): void;
  error(message: string, detail?: unknown): void;
}

interface SchemaChange {
  oldVersion: number;
  newVersion: number | null;
  action: 'upgraded' | 'downgraded';
}

/** Carries "DB::" messages to the native database. */
export interface SqlBridge {
  send(type: string, payload: object): Promise<unknown>;
  getKey?(): string;
}

export interface DatabaseInit<T extends Tables<T> = Record<string, StoredRecord>> {
  readonly name: string;
  /** Any change, up or down, empties the tables. */
  readonly version: number;
  readonly schema: Schemas<T>;
  /** The console when absent. */
  readonly logger?: DatabaseLogger;
  /**
   * Gets every failure instead of the caller. When it returns, the failed call completes without a value:
   * throw from here unless the callers can do without one.
   */
  readonly onDatabaseError?: (error: DatabaseError) => void;
  readonly onSchemaChanged?: (change: SchemaChange) => void;
  /** SQL engine: keeps the tables apart from those of other users of the native database. */
  readonly namespace?: string;
  /** SQL engine. */
  readonly bridge?: SqlBridge;
  /** How long an open may take, in ms. */
  readonly initTimeout?: number;
  /** SQL engine: drops the failure of an automatic commit. */
  readonly suppressAutoCommitErrors?: boolean;
}

/** A versioned set of tables; the first store call opens it. */
export interface Database<T extends Tables<T> = Record<string, StoredRecord>>
  extends Pick<DatabaseInit<T>, 'name' | 'version' | 'schema'> {
  readonly logName: string;
  open(): Promise<unknown>;
  use<K extends keyof T & string>(table: K): TableStore<T[K]>;
  /** Empties the named tables, all of them when none are named. */
  clear(tables?: readonly string[]): Promise<void>;
  delete(): Promise<void>;
  /** The name under which the engine keeps the table. */
  transformedTableName(table: string): string;
  tableColumnDataTypes(table: keyof T & string): ColumnTypes;
}
