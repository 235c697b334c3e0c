/*
 * Describes the settings database of a login: one table, with a row for each stored section of
 * OfflineConfig under its key.
 */
import { TableSchema } from '@/storage/db';
import type { OfflineConfig, OfflineConfigKey } from '../config/offline-config';
import { defineOfflineDatabase } from './define-offline-database';

export interface StoredConfig {
  id: OfflineConfigKey;
  /**
   * The type does not tie this to the id.
   */
  data: OfflineConfig[OfflineConfigKey];
}

export interface ConfigTables {
  config: StoredConfig;
}

export const openConfigDb = defineOfflineDatabase<ConfigTables>({
  name: 'config',
  version: 2,
  schema: {
    config: TableSchema.describe<StoredConfig>().setPrimaryKey('id').setDtypes({ id: 'TEXT' }),
  },
});
