import type { ValueOrGetter } from '@/foundation/functions';
import { resolveAsyncValue } from './resolve-async-value';

/** One member, or several that count together. */
export type KeyPath = string | readonly string[];

export type ColumnType = 'TEXT' | 'INTEGER' | 'REAL' | 'NUMERIC' | 'JSON' | 'BOOLEAN';

export type ColumnTypes = Readonly<Record<string, ColumnType>>;

interface IndexDescription {
  readonly keyPath: KeyPath;
  readonly unique?: boolean;
  /** One entry for each element of a list. IndexedDB only. */
  readonly multiEntry?: boolean;
}

export type IndexDescriptions = Readonly<Record<string, IndexDescription>>;

/** How the SQL engine sends its statements; read anew at every call. */
export interface SysSettings {
  /** A call without a transaction of its own sends bare statements instead of opening one. */
  readonly doNotWrapAtomicRequestsInTransaction?: boolean;
  /** Inserts and deletions by keys go out in chunks of this many. */
  readonly writeSplitFactor?: number;
  /** Rows read at a time when a filter has to look at each of them. */
  readonly paginationPageSize?: number;
}

export type StoredRecord = Record<string, unknown>;

interface SchemaMembers {
  readonly primaryKey?: KeyPath;
  readonly indexes?: IndexDescriptions;
  readonly dtypes?: ColumnTypes;
  /**
   * What is put there by itself stays even if the page ends at once. The browser's database would give it up otherwise
   * until it has told the page of it; this way nobody can give it up, not even who has waited too long for it.
   */
  readonly isSafeAtOnce?: boolean;
  readonly sys: ValueOrGetter<SysSettings | Promise<SysSettings>>;
}

/** Describes a table of `R` records. A schema never changes: each setter answers a new one. */
export class TableSchema<R extends object = StoredRecord> implements SchemaMembers {
  /** Carries the record's type to the stores; holds no value. */
  declare readonly recordType?: R;
  readonly primaryKey?: KeyPath;
  readonly indexes?: IndexDescriptions;
  readonly dtypes?: ColumnTypes;
  readonly isSafeAtOnce: boolean;
  readonly sys: SchemaMembers['sys'];

  private constructor({ primaryKey, indexes, dtypes, isSafeAtOnce = false, sys }: SchemaMembers) {
    this.primaryKey = primaryKey;
    this.indexes = indexes;
    this.dtypes = dtypes;
    this.isSafeAtOnce = isSafeAtOnce;
    this.sys = sys;
  }

  static describe<R extends object = StoredRecord>(): TableSchema<R> {
    return new TableSchema<R>({ sys: {} });
  }

  setPrimaryKey(primaryKey: KeyPath): TableSchema<R> {
    return new TableSchema<R>({ ...this.members(), primaryKey });
  }

  setIndexes(indexes: IndexDescriptions): TableSchema<R> {
    return new TableSchema<R>({ ...this.members(), indexes });
  }

  setDtypes(dtypes: ColumnTypes): TableSchema<R> {
    return new TableSchema<R>({ ...this.members(), dtypes });
  }

  setSafeAtOnce(): TableSchema<R> {
    return new TableSchema<R>({ ...this.members(), isSafeAtOnce: true });
  }

  setSysSettings(sys: SchemaMembers['sys']): TableSchema<R> {
    return new TableSchema<R>({ ...this.members(), sys });
  }

  getSys(): Promise<SysSettings> {
    return resolveAsyncValue(this.sys);
  }

  private members(): SchemaMembers {
    const { primaryKey, indexes, dtypes, isSafeAtOnce, sys } = this;
    return { primaryKey, indexes, dtypes, isSafeAtOnce, sys };
  }
}

/** The record types of a database by table name. */
export type Tables<T> = { [K in keyof T]: object };

export type Schemas<T extends Tables<T>> = { readonly [K in keyof T]: TableSchema<T[K]> };

export function toPaths(keyPath: KeyPath | undefined): readonly string[] {
  if (keyPath === undefined) return [];
  return typeof keyPath === 'string' ? [keyPath] : keyPath;
}
