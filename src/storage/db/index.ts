export { createDatabase, type DatabaseEngine } from './create-database';
export type { Database, DatabaseInit, DatabaseLogger, SqlBridge } from './database';
export { DatabaseError } from './database-error';
export type { DbTransaction } from './db-transaction';
export { inTransaction } from './in-transaction';
export { createLocalLocks, type WithLock } from './local-locks';
export {
  type ForcedNetworkState,
  NetworkState,
} from './network-state';
export { resolveAsyncValue } from './resolve-async-value';
export type { SearchGroup, SearchPattern } from './search-pattern';
export { limitAnswers } from './sql/limit-answers';
export { createStopwatch } from './stopwatch';
export {
  type Schemas,
  type SysSettings,
  TableSchema,
  type Tables,
} from './table-schema';
export type {
  CallOptions,
  QueryOptions,
  TableStore,
  UpdateOptions,
} from './table-store';
export { withWebLock } from './with-web-lock';
