import type { DbTransaction, TransactionControl, TransactionMode } from './db-transaction';
import type { KeySource, RangeFunction } from './key-range';
import type { SearchGroup } from './search-pattern';

export interface CallOptions {
  /** Runs the call inside the caller's transaction. */
  readonly transaction?: DbTransaction;
  /** SQL engine: overrides the schema's chunk size. */
  readonly writeSplitFactor?: number;
}

/** SQL engine: read only these members; absent or "*" reads the whole record. */
export type Fields = readonly string[] | '*';

export interface ReadOptions extends CallOptions {
  readonly fields?: Fields;
}

/** Which records a call works on. With `keys` neither `range` nor `search` nor `filter` is used. */
export interface QueryOptions<R extends object> extends ReadOptions {
  /** Records whose primary key (with `index`: whose index key) equals one of these. */
  readonly keys?: readonly KeySource[];
  readonly index?: string;
  readonly range?: RangeFunction;
  readonly search?: SearchGroup;
  /** Looks at each record in memory. */
  readonly filter?: (record: R) => boolean;
  readonly orderBy?: 'asc' | 'desc';
  readonly limit?: number;
  readonly offset?: number;
  /** SQL engine: overrides the schema's page size. */
  readonly paginationPageSize?: number;
}

export type IsEqual<R> = (stored: R, given: R) => boolean;

export interface UpdateOptions<R extends object> extends QueryOptions<R> {
  /** Answers a new record to store, or the one it got to leave that as it is. */
  readonly mutate?: (record: R) => R;
  /** Merged into each record, member by member. */
  readonly replacements?: object;
  readonly isEqual?: IsEqual<R>;
}

export interface SetOptions<R extends object> extends ReadOptions {
  readonly isEqual?: IsEqual<R>;
  readonly normalize?: (record: R) => R;
}

export interface SetResult<R> {
  added: R[];
  updated: R[];
  /** What `updated` replaced, in the same order. */
  previous: R[];
  affectedCount: number;
}

/** The records of one table; both engines answer the same calls. Failures arrive as `DatabaseError`. */
export interface TableStore<R extends object> {
  startTransaction(
    mode: TransactionMode,
    controlOrTransaction?: TransactionControl | DbTransaction,
  ): Promise<DbTransaction>;
  get(key: KeySource, options?: ReadOptions): Promise<R | undefined>;
  /** Fails when a primary key is stored already. */
  add(records: readonly R[], options?: CallOptions): Promise<void>;
  put(records: readonly R[], options?: CallOptions): Promise<void>;
  count(query?: QueryOptions<R>): Promise<number>;
  find(query?: QueryOptions<R>): Promise<R[]>;
  /** Answers the deleted records. */
  delete(query: QueryOptions<R>): Promise<R[]>;
  /** As `delete`, without reading what goes. */
  purge(query: QueryOptions<R>): Promise<void>;
  /** Stores the records that are new or differ from the stored ones. */
  set(records: readonly R[], options?: SetOptions<R>): Promise<SetResult<R>>;
  /** Answers the changed records. */
  update(query: UpdateOptions<R>): Promise<R[]>;
  clear(options?: CallOptions): Promise<void>;
}
