/*
 * Opens a versioned set of tables over the native bridge and hands out stores for them. Opening
 * compares the version recorded in the meta table with the wanted one, then upgrades in a
 * transaction or moves to another place, and checks again until both agree. Stores, open() and
 * delete() all go through the same opening flight, so no table is used before it has been
 * prepared. Table objects are cached by name and belong to the current place, which is why moving
 * empties the cache.
 */
import { createSingleFlight, type SingleFlight } from '@/foundation/async';
import { BaseDatabase, DEFAULT_INIT_TIMEOUT_MS } from '../base-database';
import type { DatabaseInit } from '../database';
import type { DbTransaction } from '../db-transaction';
import { createStopwatch } from '../stopwatch';
import type { ColumnTypes, Tables } from '../table-schema';
import { DbVersionsMeta } from './db-versions-meta';
import { SqlBridgeTransport } from './sql-bridge-transport';
import { SqlNameTransformer } from './sql-name-transformer';
import { SqlStore } from './sql-store';
import { SQLTable } from './sql-table';

/** The version table gives up first, so that its own message says what took so long. */
const META_TIMEOUT_SHARE = 0.9;

/** A set of tables in the native app's database, beside those of all other logical databases. */
export class SqlBridgeDatabase<T extends Tables<T>> extends BaseDatabase<T> {
  private readonly namespace: string;
  private readonly transport: SqlBridgeTransport;
  private readonly meta: DbVersionsMeta;
  private readonly opening: SingleFlight<[], void>;
  /**
   * Filled on demand by getTable; each entry carries the name transformer of the place that was
   * current when it was made.
   */
  private tables: { [K in keyof T]?: SQLTable<T[K]> } = {};

  constructor(init: DatabaseInit<T>) {
    super(init);
    const { namespace = '', initTimeout = DEFAULT_INIT_TIMEOUT_MS } = init;
    this.namespace = namespace;
    this.transport = new SqlBridgeTransport({ ...init, logger: this.logger });
    // With an initTimeout of 10000 the version table gets 9000, and the opening around it the full
    // 10000.
    this.meta = DbVersionsMeta.get({
      namespace,
      transport: this.transport,
      initTimeout: initTimeout * META_TIMEOUT_SHARE,
    });
    this.opening = createSingleFlight(() => this.prepareTables(), initTimeout, {
      errorMessage: `${this.logName} open timeout`,
    });
  }

  get logName(): string {
    return `Database "${this.name}" in "${this.namespace}" version (${this.version})`;
  }

  /**
   * Built at each reading, so that it follows the current place; a transformer kept from the
   * constructor would go on naming tables of the old one.
   */
  private get nameTransformer(): SqlNameTransformer {
    return new SqlNameTransformer(this.namespace, this.place);
  }

  async open(): Promise<void> {
    try {
      await this.opening.execute();
    } catch (error) {
      this.handleError(error);
    }
  }

  protected createStore<K extends keyof T & string>(table: K): SqlStore<T[K]> {
    return new SqlStore<T[K]>({
      schema: this.schema[table],
      transport: this.transport,
      // Once opened, the table is returned directly, without a promise; before that, the first use
      // of a store starts the opening or waits for it.
      getTable: () =>
        this.opening.getPromiseStatus() === 'fulfilled'
          ? this.getTable(table)
          : this.opening.execute().then(() => this.getTable(table)),
    });
  }

  async delete(): Promise<void> {
    // The opening has to finish first: it creates the meta table and settles the place whose
    // tables are to be dropped.
    await this.opening.execute();
    // Tables and version row go in one transaction, so a failure between them does not leave a row
    // that lists dropped tables.
    await this.transport.runInTransaction(async (transaction) => {
      for (const table of this.tableNames()) {
        this.logger.info(`Drop table ${table} in ${this.logName}`);
        await this.getTable(table).drop({ transaction });
      }
      await this.meta.deleteDbMeta({ dbName: this.place, transaction });
    });
    // A later call makes the tables anew.
    this.opening.clear();
  }

  transformedTableName(table: string): string {
    return this.nameTransformer.transformTableName(table);
  }

  tableColumnDataTypes(table: keyof T & string): ColumnTypes {
    // A schema that gives its own type for "data" overrides the JSON default, as its dtypes are
    // spread last.
    return { data: 'JSON', ...this.schema[table].dtypes };
  }

  private getTable<K extends keyof T & string>(name: K): SQLTable<T[K]> {
    const table =
      this.tables[name] ??
      new SQLTable<T[K]>({
        name,
        schema: this.schema[name],
        transport: this.transport,
        nameTransformer: this.nameTransformer,
      });
    this.tables[name] = table;
    return table;
  }

  protected override moveBeside(): void {
    super.moveBeside();
    // The cached tables still point at the former place; kept, they would read and write the data
    // of the other version.
    this.tables = {};
  }

  private async prepareTables(): Promise<void> {
    const readStopwatch = createStopwatch();
    // This check runs outside a transaction, so a start without a version change needs no write
    // transaction. Its answer may be outdated by the time of an upgrade, hence the second check in
    // changeVersion.
    const check = await this.meta.checkForUpdate({ dbName: this.place, version: this.version });
    this.logger.info(`${this.logName} checked for updates`, check);
    if (check.action !== 'no-changes') {
      // A recorded version 7 with a wanted 5 is a downgrade: the newer tables stay untouched and
      // the next round checks the new place. Only "no-changes" ends the rounds.
      if (check.action === 'upgraded') await this.changeVersion();
      else this.moveBeside();
      // Another build may have come in between.
      return this.prepareTables();
    }
    this.logger.info(`${this.logName} opened`, { schema: this.schema, stats: readStopwatch() });
  }

  private changeVersion(): Promise<void> {
    return this.transport.runInTransaction(async (transaction) => {
      // Passing the transaction makes this check and the writes below one unit. If another context
      // has just recorded version 5 and 5 is wanted here, the action is "no-changes" and nothing
      // is dropped.
      const check = { dbName: this.place, version: this.version, transaction };
      const { oldVersion, action, tables } = await this.meta.checkForUpdate(check);
      // The page and the worker open together: the second one must not empty what the first has filled.
      if (action !== 'upgraded') return;
      this.logger.info(`${this.logName} version change (${oldVersion} -> ${this.version}) ${action}`);
      this.tellSchemaChange(oldVersion, this.version);

      await this.dropUnknownTables(tables, transaction);
      await this.createTables(tables, transaction);
      const names = this.tableNames();
      // Recorded last and in the same transaction, so the new version becomes visible only
      // together with its tables. The names are what the next upgrade uses to find tables to drop.
      await this.meta.updateMeta({
        dbName: this.place,
        value: { tables: names, version: this.version },
        transaction,
      });
      this.logger.info(`${this.logName} upgraded`, { stores: names });
    });
  }

  private async dropUnknownTables(tables: readonly string[], transaction: DbTransaction): Promise<void> {
    const readStopwatch = createStopwatch();
    const dropped: string[] = [];
    for (const name of tables) {
      // Tables that the schema still describes are left for createTables, which drops and creates
      // them anew.
      if (name in this.schema) continue;
      const physicalName = this.transformedTableName(name);
      this.logger.warn(`${this.logName} table "${name}" does not exist in schema -> drop "${physicalName}"`);
      await this.meta.dropAnyTable({ transformedTableName: physicalName, transaction });
      dropped.push(physicalName);
    }
    this.logger.warn(`${this.logName} dropped old tables`, { tables: dropped, stats: readStopwatch() });
  }

  private async createTables(recorded: readonly string[], transaction: DbTransaction): Promise<void> {
    const readStopwatch = createStopwatch();
    const names = this.tableNames();
    // Together: one after the other, a slow bridge would keep the first start of the calendar waiting.
    const prepareTable = async (name: keyof T & string) => {
      const table = this.getTable(name);
      // An upgrade does not carry rows over: a recorded table is dropped so that it gets the
      // columns and indexes of the present schema.
      if (recorded.includes(name)) {
        const physicalName = this.transformedTableName(name);
        this.logger.warn(
          `${this.logName} table "${name}" already exists -> drop with recreate ${physicalName}`,
        );
        await table.drop({ transaction });
      }
      // Within one table the drop is awaited before this; with ifNotExists, creating first would
      // leave the old table in place. Only different tables run side by side.
      await table.create({ ifNotExists: true }, { transaction });
      const { primaryKey, indexes } = this.schema[name];
      this.logger.info(`${this.logName} store "${name}" created`, { primaryKey, indexes });
    };
    await Promise.all(names.map(prepareTable));
    this.logger.warn(`${this.logName} created or updated tables`, { tables: names, stats: readStopwatch() });
  }
}
