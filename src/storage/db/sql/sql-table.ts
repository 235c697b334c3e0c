/*
 * Runs the operations on one table by letting the builder write the SQL text and handing it to the
 * transport. Each operation picks `read`, `write` or `readWrite`, which pair a transaction mode
 * with the matching transport method. All three meet in `send`, where it is decided whether the
 * statement goes out without a transaction. Answers with rows are turned back into records or into
 * a count, while those of plain writes are dropped.
 */
import { isObject } from '@/foundation/guards';
import type { TransactionMode } from '../db-transaction';
import type { TableSchema } from '../table-schema';
import type { Answer, SqlBridgeTransport, StatementOptions } from './sql-bridge-transport';
import type { SqlNameTransformer } from './sql-name-transformer';
import {
  type IndexSelection,
  type InsertSelection,
  type QuerySelection,
  SQLQueryBuilder,
  type WithReplacements,
} from './sql-query-builder';

interface SqlTableInit<R extends object> {
  readonly name: string;
  readonly schema: TableSchema<R>;
  readonly transport: SqlBridgeTransport;
  readonly nameTransformer: SqlNameTransformer;
}

/**
 * The common shape of the transport's three methods, which lets `send` treat them alike.
 */
type Execute = (statement: { query: string }, options?: StatementOptions) => Promise<Answer>;

/** One table of the native database: each operation is one statement. */
export class SQLTable<R extends object> {
  /**
   * Kept for its settings, which `send` may ask for at each statement.
   */
  private readonly schema: TableSchema<R>;
  private readonly transport: SqlBridgeTransport;
  private readonly builder: SQLQueryBuilder;

  constructor({ name, schema, transport, nameTransformer }: SqlTableInit<R>) {
    this.schema = schema;
    this.transport = transport;
    this.builder = new SQLQueryBuilder({ name, schema, nameTransformer });
  }

  async create({ ifNotExists = false } = {}, options?: StatementOptions): Promise<void> {
    const [table = '', ...indexes] = this.builder.makeCreateTableSQLStatements({ ifNotExists });
    // The first statement makes the table and has to be finished before the indexes on it can be
    // created. The indexes do not depend on each other and go out together.
    await this.write(table, options);
    await Promise.all(indexes.map((index) => this.write(index, options)));
  }

  async drop(options?: StatementOptions): Promise<void> {
    await this.write(this.builder.makeDropTableSQLString(), options);
  }

  async insert(selection: InsertSelection, options?: StatementOptions): Promise<void> {
    await this.write(this.builder.makeInsertValuesSQLString(selection), options);
  }

  async selectByIndex(selection: IndexSelection, options?: StatementOptions): Promise<R[]> {
    return this.parseData(await this.read(this.builder.makeSelectByIndexSQLString(selection), options));
  }

  async selectByQuery(selection: QuerySelection, options?: StatementOptions): Promise<R[]> {
    return this.parseData(await this.read(this.builder.makeSelectByQuerySQLString(selection), options));
  }

  async countByIndex(selection: IndexSelection, options?: StatementOptions): Promise<number> {
    return this.parseCount(await this.read(this.builder.makeCountByIndexSQLString(selection), options));
  }

  async countByQuery(selection: QuerySelection, options?: StatementOptions): Promise<number> {
    return this.parseCount(await this.read(this.builder.makeCountByQuerySQLString(selection), options));
  }

  async updateByIndex(
    selection: IndexSelection & WithReplacements,
    options?: StatementOptions,
  ): Promise<R[]> {
    // Changes rows and answers them in the same statement, hence `readWrite` and not `write`.
    return this.parseData(await this.readWrite(this.builder.makeUpdateByIndexSQLString(selection), options));
  }

  async updateByQuery(
    selection: QuerySelection & WithReplacements,
    options?: StatementOptions,
  ): Promise<R[]> {
    return this.parseData(await this.readWrite(this.builder.makeUpdateByQuerySQLString(selection), options));
  }

  /**
   * Answers no rows; a caller who wants the deleted records has to select them first.
   */
  async deleteByIndex(selection: IndexSelection, options?: StatementOptions): Promise<void> {
    await this.write(this.builder.makeDeleteByIndexSQLString(selection), options);
  }

  async deleteByQuery(selection: QuerySelection, options?: StatementOptions): Promise<void> {
    await this.write(this.builder.makeDeleteByQuerySQLString(selection), options);
  }

  async deleteAllRows(options?: StatementOptions): Promise<void> {
    await this.write(this.builder.makeDeleteAllRowsSQLString(), options);
  }

  parseData({ data }: Answer): R[] {
    // An answer without a list of rows counts as no rows, not as a failure; `parseCount` is
    // stricter.
    if (!Array.isArray(data)) return [];
    // The rows are this table's own, written from records of its type.
    return data.map((row) => this.builder.restoreMainJsonObject(row) as R);
  }

  parseCount({ data }: Answer): number {
    const row: unknown = Array.isArray(data) ? data[0] : undefined;
    // A count of 0 is a number and passes. Anything else throws, so that a malformed answer is not
    // taken for an empty table.
    if (isObject(row) && typeof row.ROWS_COUNT === 'number') return row.ROWS_COUNT;
    const error = new Error('[database] [SQLTable#parseCount] Get rows count failed');
    // The data that could not be read travels with the error.
    error.cause = data;
    throw error;
  }

  private read(query: string, options?: StatementOptions): Promise<Answer> {
    // The arrow function calls the method on the transport, so `this` stays right inside it; the
    // same goes for the two below.
    return this.send('readonly', query, options, (...args) => this.transport.execReadQuery(...args));
  }

  private write(query: string, options?: StatementOptions): Promise<Answer> {
    // For statements whose answer is not looked at.
    return this.send('readwrite', query, options, (...args) => this.transport.execWriteQuery(...args));
  }

  private readWrite(query: string, options?: StatementOptions): Promise<Answer> {
    // The mode is the same as for `write`; only the transport method differs, as the rows of the
    // answer are needed.
    return this.send('readwrite', query, options, (...args) => this.transport.execReadWriteQuery(...args));
  }

  private async send(
    mode: TransactionMode,
    query: string,
    options: StatementOptions | undefined,
    execute: Execute,
  ): Promise<Answer> {
    // The order matters. A statement with a transaction is not sent alone, whatever the settings
    // say. One marked `isAlone` is decided without awaiting the settings, so it goes out in the
    // same turn. Only a statement with neither waits for them.
    const isAlone =
      !options?.transaction &&
      (options?.isAlone || (await this.schema.getSys()).doNotWrapAtomicRequestsInTransaction);
    // One transport method serves reads and writes here, so it has to be told the mode. Otherwise
    // the options go along, and with them the transaction if there is one.
    return isAlone ? this.transport.execQueryNoTransaction({ mode, query }) : execute({ query }, options);
  }
}
