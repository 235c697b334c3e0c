import { memoize } from 'es-toolkit';
import type { Database } from '@/storage/db';
import {
  createDbLogStore,
  type DbLogStore,
  type DbLogStoreOptions,
  getLogStoreSchema,
  type LogRecord,
} from '@/storage/services';
import { createConsoleLogger, type LayerSetting, type PersistedLogProvider } from '@/telemetry/logger';
import { defineOfflineDatabase, type OpenDatabaseOptions } from '../database/define-offline-database';

interface LogTables {
  logger: LogRecord;
}

export interface DeviceLog extends PersistedLogProvider {
  db: Database<LogTables>;
  writer: DbLogStore;
}

interface DeviceLogInit {
  login: string;
  db: OpenDatabaseOptions;
  /** For the database's own messages, which cannot go into the log that it holds. */
  logLevels: LayerSetting<readonly string[]>;
  writer?: Omit<DbLogStoreOptions, 'store'>;
}

const openLogDb = defineOfflineDatabase<LogTables>({
  name: 'logger',
  version: 1,
  schema: { logger: getLogStoreSchema() },
});

/** The login's log on the device. Whoever asks first decides how it is opened. */
export const getPersistedLogProvider = memoize(
  ({ db: options, logLevels, writer }: DeviceLogInit): DeviceLog => {
    const db = openLogDb({ ...options, logger: createConsoleLogger(logLevels, { prefix: '[LOGS_DB]' }) });
    return { db, writer: createDbLogStore({ ...writer, store: () => db.use('logger') }) };
  },
  { getCacheKey: ({ login }) => login },
);
