export { createDatabase, type DatabaseEngine } from './create-database';
export type { Database, DatabaseInit, DatabaseLogger, SchemaChange, SqlBridge } from './database';
export { DatabaseError } from './database-error';
export type { DbTransaction, TransactionControl, TransactionMode } from './db-transaction';
export { inTransaction } from './in-transaction';
export type { Key, KeyRange, KeyRangeFactory, KeySource, RangeFunction } from './key-range';
export {
  type ForcedNetworkState,
  type NetworkEventSource,
  NetworkState,
  type NetworkStateInit,
  type NetworkStateSource,
} from './network-state';
export { resolveAsyncValue } from './resolve-async-value';
export type { SearchGroup, SearchLeaf, SearchPattern } from './search-pattern';
export { createStopwatch, type StopwatchReading } from './stopwatch';
export {
  type ColumnType,
  type ColumnTypes,
  type IndexDescription,
  type IndexDescriptions,
  type KeyPath,
  type Schemas,
  type StoredRecord,
  type SysSettings,
  TableSchema,
  type Tables,
} from './table-schema';
export type {
  CallOptions,
  Fields,
  QueryOptions,
  ReadOptions,
  SetOptions,
  SetResult,
  TableStore,
  UpdateOptions,
} from './table-store';
export { withWebLock } from './with-web-lock';
