export {
  createDbLogStore,
  type DbLogStore,
  type DbLogStoreOptions,
  getLogStoreSchema,
  type LogRecord,
} from './db-log-store';
