import { getOrCreate, type ValueOrGetter } from '@/foundation/functions';
import {
  createDatabase,
  type Database,
  type DatabaseEngine,
  type DatabaseError,
  type DatabaseLogger,
  resolveAsyncValue,
  type Schemas,
  type SqlBridge,
  type SysSettings,
  type TableSchema,
  type Tables,
} from '@/storage/db';
import { databaseSysRegistry, type OfflineConfig } from '../config/offline-config';
import type { OfflineEnvironment } from '../config/offline-environment';

type DatabaseErrorHandler = (error: DatabaseError) => void;

interface OfflineDatabaseDefinition<T extends Tables<T>> {
  name: string;
  version: number;
  /**
   * Of what the server has. Two versions in a row lie side by side: until all files of a release are stored, a start without a
   * network is one of the last build, and needs what that has filled.
   */
  isCopy?: boolean;
  schema: Schemas<T>;
  /** Decides what the callers get to see of a failure; they see it as it is when absent. */
  onDatabaseError?: DatabaseErrorHandler;
}

interface CommonOptions {
  logger?: DatabaseLogger;
  onDatabaseError?: DatabaseErrorHandler;
}

/** The login's configuration service knows everything. */
interface ServiceOptions extends CommonOptions {
  configService: {
    readonly env: OfflineEnvironment;
    peekConfig(key: 'database'): OfflineConfig['database'];
  };
}

/** For the configuration database itself. */
interface DirectOptions extends CommonOptions {
  engine: DatabaseEngine;
  login: string;
  sqlBridge?: SqlBridge;
  sys: ValueOrGetter<SysSettings | Promise<SysSettings>>;
  reportDatabaseError?: DatabaseErrorHandler;
}

export type OpenDatabaseOptions = ServiceOptions | DirectOptions;

function toDirectOptions(options: OpenDatabaseOptions): DirectOptions {
  if (!('configService' in options)) return options;
  const { configService, logger, onDatabaseError } = options;
  const { dbEngine, login, sqlBridge, reportDatabaseError } = configService.env;
  return {
    engine: dbEngine,
    login,
    sqlBridge,
    // Asked for within transactions. On SQLite the configuration lies in the same file, and to wait for it there
    // would be to wait for oneself.
    sys: () => databaseSysRegistry.setup(configService.peekConfig('database').sys ?? {}),
    logger,
    reportDatabaseError,
    onDatabaseError,
  };
}

function rethrow(error: DatabaseError): never {
  throw error;
}

/** A table's own settings stand over those of the whole database, which may change while it is open. */
function withDatabaseSys<R extends object>(
  schema: TableSchema<R>,
  sys: DirectOptions['sys'],
): TableSchema<R> {
  return schema.setSysSettings(async () => ({
    ...(await resolveAsyncValue(sys)),
    ...(await schema.getSys()),
  }));
}

/** Describes a database that every login has; the answer opens a login's, or gives the one that is open. */
export function defineOfflineDatabase<T extends Tables<T>>(
  definition: OfflineDatabaseDefinition<T>,
): (options: OpenDatabaseOptions) => Database<T> {
  /** By the way to the native database, if there is one: when that is gone, so is what lay in it. */
  const opened = new WeakMap<object, Map<string, Database<T>>>();

  function create(name: string, options: DirectOptions): Database<T> {
    const { engine, sqlBridge, sys, logger, reportDatabaseError } = options;
    const handleError = options.onDatabaseError ?? definition.onDatabaseError ?? rethrow;
    const schema: { [K in keyof T]: TableSchema<T[K]> } = { ...definition.schema };
    for (const table in schema) schema[table] = withDatabaseSys(schema[table], sys);
    return createDatabase<T>(engine, {
      namespace: 'calendar',
      name,
      version: definition.version,
      schema,
      bridge: sqlBridge,
      logger,
      onDatabaseError: (error) => {
        reportDatabaseError?.(error);
        handleError(error);
      },
    });
  }

  return (options) => {
    const directOptions = toDirectOptions(options);
    const suffix = definition.isCopy && definition.version % 2 === 1 ? '-odd' : '';
    const name = `offline-${definition.name}${suffix}-${directOptions.login}`;
    // Who moves from one engine to the other has both open.
    const key = `${directOptions.engine}/${name}`;
    const place = directOptions.sqlBridge ?? definition;
    const databases = getOrCreate(opened, place, () => new Map());
    return getOrCreate(databases, key, () => create(name, directOptions));
  };
}
