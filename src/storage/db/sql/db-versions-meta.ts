/*
 * Keeps one row per logical database, holding its version and table names, in a meta table beside
 * the data. A caller first asks checkForUpdate, which creates the meta table if needed and
 * compares the stored version with the wanted one. It then changes its own tables and records the
 * result with updateMeta, or removes the row with deleteDbMeta. The writing methods do not wait
 * for the meta table themselves, so a check or ensureReady has to come before them.
 */
import { createSingleFlight, type SingleFlight } from '@/foundation/async';
import { getOrCreate } from '@/foundation/functions';
import type { SqlBridge } from '../database';
import type { DbTransaction } from '../db-transaction';
import { createStopwatch, type StopwatchReading } from '../stopwatch';
import { TableSchema } from '../table-schema';
import type { SqlBridgeTransport } from './sql-bridge-transport';
import { SqlNameTransformer } from './sql-name-transformer';
import { SQLQueryBuilder } from './sql-query-builder';
import { SQLTable } from './sql-table';

const DATABASE_NAME = '__mail_core_foundation_private_meta__';
const TABLE_NAME = 'db_versions';

interface DatabaseVersion {
  id: string;
  version: number;
  tables: string[];
}

/**
 * The action is seen from the stored version: "downgraded" means that the database was written by
 * a higher version than the one asking.
 */
export interface VersionCheck {
  oldVersion: number;
  newVersion: number;
  action: 'no-changes' | 'upgraded' | 'downgraded';
  /** Those that the old version has made. */
  tables: readonly string[];
  stats: StopwatchReading;
}

interface DbVersionsMetaInit {
  readonly namespace: string;
  readonly transport: SqlBridgeTransport;
  readonly initTimeout: number;
}

interface DatabaseOptions {
  readonly dbName: string;
  readonly transaction: DbTransaction;
}

/** Remembers, in the native database itself, the version and the tables of every logical database. */
export class DbVersionsMeta {
  /** Bridges without a name of their own may still lead to different databases. */
  private static readonly instances = new WeakMap<SqlBridge, Map<string, DbVersionsMeta>>();

  private readonly transport: SqlBridgeTransport;
  private readonly table: SQLTable<DatabaseVersion>;
  private readonly creation: SingleFlight<[], void>;

  /** Databases of one namespace and bridge share an instance, and so the creation of the table. */
  static get(init: DbVersionsMetaInit): DbVersionsMeta {
    const { bridge, key: bridgeKey } = init.transport;
    const ofBridge = getOrCreate(DbVersionsMeta.instances, bridge, () => new Map());
    // The timeout is part of the key because it is fixed in the instance's creation flight;
    // callers with different timeouts get separate instances.
    const key = `${init.namespace}-${bridgeKey}-${init.initTimeout}`;
    return getOrCreate(ofBridge, key, () => new DbVersionsMeta(init));
  }

  private constructor({ namespace, transport, initTimeout }: DbVersionsMetaInit) {
    this.transport = transport;
    this.table = new SQLTable({
      name: TABLE_NAME,
      schema: TableSchema.describe<DatabaseVersion>()
        .setPrimaryKey('id')
        .setDtypes({ id: 'TEXT' })
        .setSysSettings({ doNotWrapAtomicRequestsInTransaction: true }),
      transport,
      nameTransformer: new SqlNameTransformer(namespace, DATABASE_NAME),
    });
    // With ifNotExists, creation does no harm when the meta table is already there from an earlier
    // start.
    this.creation = createSingleFlight(() => this.table.create({ ifNotExists: true }), initTimeout, {
      errorMessage: `Meta table "${TABLE_NAME}" in "${namespace}" initialization`,
    });
  }

  ensureReady(): Promise<void> {
    return this.creation.execute();
  }

  /** A database that is new here counts as one version behind its own. */
  async checkForUpdate({
    dbName,
    version,
    ...options
  }: {
    dbName: string;
    version: number;
    transaction?: DbTransaction;
  }): Promise<VersionCheck> {
    const readStopwatch = createStopwatch();
    await this.ensureReady();
    // The optional transaction goes along with the read, so a caller can repeat its check inside
    // the transaction in which it will write.
    const [meta] = await this.table.selectByIndex({ keys: [dbName] }, options);
    // A stored version of 0 is treated like a missing row. For version 3 without a row this gives
    // 2, hence "upgraded" with an empty table list.
    const oldVersion = meta?.version || version - 1;
    return {
      oldVersion,
      newVersion: version,
      action: compareVersions(oldVersion, version),
      tables: meta?.tables ?? [],
      stats: readStopwatch(),
    };
  }

  async updateMeta({
    dbName,
    value,
    transaction,
  }: DatabaseOptions & { value: Omit<DatabaseVersion, 'id'> }): Promise<void> {
    // The row is replaced as a whole, so the value must carry the full list of tables and not just
    // the new ones.
    await this.table.insert({ values: [{ ...value, id: dbName }], orReplace: true }, { transaction });
  }

  async deleteDbMeta({ dbName, transaction }: DatabaseOptions): Promise<void> {
    await this.table.deleteByIndex({ keys: [dbName] }, { transaction });
  }

  /** Also of databases that no schema describes any more. */
  async dropAnyTable(options: { transformedTableName: string; transaction: DbTransaction }): Promise<void> {
    // Takes the physical name, already transformed by the caller, since there is no schema here to
    // build a table object from.
    const query = SQLQueryBuilder.makeDropAnyTableSQLString(options.transformedTableName);
    await this.transport.execWriteQuery({ query }, { transaction: options.transaction });
  }
}

function compareVersions(oldVersion: number, newVersion: number): VersionCheck['action'] {
  if (oldVersion === newVersion) return 'no-changes';
  return oldVersion < newVersion ? 'upgraded' : 'downgraded';
}
