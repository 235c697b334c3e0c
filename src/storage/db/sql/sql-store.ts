/*
 * Answers the calls of a table store with SQL statements on one table. A call that takes a query
 * is first turned into a plan, which says whether the records are found by keys, by conditions in
 * SQL, or by a filter function that has to see the rows in memory. The work is then a callback
 * that gets the table and the statement options. A single statement goes through `runAlone`, while
 * several that belong together go through `transaction`. Whatever the callback sends must carry
 * the options it was given, or it would leave that transaction.
 */
import { isObject } from '@/foundation/guards';
import { DbTransaction, type TransactionControl, type TransactionMode } from '../db-transaction';
import { completeTransaction } from '../in-transaction';
import { getIndexKeyPath, type KeySource, unwrapRange } from '../key-range';
import { getByPath } from '../member-path';
import { compareWithStored, getChangedRecords } from '../record-changes';
import { checkKeys, checkRequiredFields } from '../required-fields';
import { StoreBase, type StoreInit } from '../store-base';
import { toPaths } from '../table-schema';
import type {
  CallOptions,
  QueryOptions,
  ReadOptions,
  SetOptions,
  SetResult,
  TableStore,
  UpdateOptions,
} from '../table-store';
import type { SqlBridgeTransport, StatementOptions } from './sql-bridge-transport';
import type { IndexSelection, InsertSelection, QuerySelection } from './sql-query-builder';
import type { SQLTable } from './sql-table';

/**
 * Holds when neither the call nor the schema's settings name a page size.
 */
const DEFAULT_PAGE_SIZE = 100;

interface SqlStoreInit<R extends object> extends StoreInit<R> {
  /** The table of the opened database. */
  readonly getTable: () => SQLTable<R> | Promise<SQLTable<R>>;
  /**
   * Opens the transactions here; the statements themselves go through the table.
   */
  readonly transport: SqlBridgeTransport;
}

/**
 * The kind decides the type of the selection, so a check of `kind` is enough to use the right
 * table method.
 */
type QuerySelected =
  { kind: 'index'; selection: IndexSelection } | { kind: 'query' | 'filterQuery'; selection: QuerySelection };

/**
 * What a call has to do. The settings are read with it, before a transaction is open: they may lie in a database
 * of their own.
 */
type QueryPlan = QuerySelected & { pageSize: number; writeSplitFactor: number | undefined };

/**
 * The options carry the transaction or the mark of a lone statement, and have to be handed on to
 * the table's methods.
 */
type Work<R extends object, T> = (table: SQLTable<R>, options: StatementOptions) => Promise<T>;

function getPaginationPageSize({ paginationPageSize }: { paginationPageSize?: number }): number {
  // A size of 0 counts as absent too: with it `paginateByQuery` would add nothing to its start and
  // read the same place again.
  return paginationPageSize || DEFAULT_PAGE_SIZE;
}

/** In one piece unless the size is a positive whole number. */
function toChunks<T>(list: readonly T[], size = Number.POSITIVE_INFINITY): (readonly T[])[] {
  // An empty list comes back as one empty chunk, not as no chunks, so callers that must send
  // nothing for it check that beforehand. The list itself is answered here, not a copy.
  if (!Number.isSafeInteger(size) || size <= 0 || size >= list.length) return [list];
  const chunks: (readonly T[])[] = [];
  // With 250 entries and a size of 100 the chunks start at 0, 100 and 200, and the last one holds
  // 50.
  for (let start = 0; start < list.length; start += size) chunks.push(list.slice(start, start + size));
  return chunks;
}

/** A table of the native database. What SQL cannot do is done here, over pages of rows. */
export class SqlStore<R extends object> extends StoreBase<R, SqlStoreInit<R>> implements TableStore<R> {
  async startTransaction(
    mode: TransactionMode,
    controlOrTransaction?: TransactionControl | DbTransaction,
  ): Promise<DbTransaction> {
    const { transport } = this.init;
    // A transaction from the caller is offered to the transport for reuse, with "auto" as the
    // control; otherwise the second argument is the control itself, or nothing.
    return DbTransaction.isTransaction(controlOrTransaction)
      ? transport.startTransaction(mode, 'auto', controlOrTransaction)
      : transport.startTransaction(mode, controlOrTransaction);
  }

  get(key: KeySource, options: ReadOptions = {}): Promise<R | undefined> {
    return this.runAlone('readonly', options, async (table, inTransaction) => {
      // No row leaves `record` undefined, which is the answer for an unknown key.
      const [record] = await table.selectByIndex({ keys: [key], fields: options.fields }, inTransaction);
      return record;
    });
  }

  add(records: readonly R[], options: CallOptions = {}): Promise<void> {
    return this.insertIntoTable({ values: records }, options);
  }

  put(records: readonly R[], options: CallOptions = {}): Promise<void> {
    return this.insertIntoTable({ values: records, orReplace: true }, options);
  }

  /** Does not look at `filter`. */
  async count(query: QueryOptions<R> = {}): Promise<number> {
    const plan = await this.createPlan(query);
    if (!plan) return 0;
    return this.runAlone('readonly', query, (table, options) =>
      plan.kind === 'index'
        ? table.countByIndex(plan.selection, options)
        : table.countByQuery(plan.selection, options),
    );
  }

  async find(query: QueryOptions<R> = {}): Promise<R[]> {
    const plan = await this.createPlan(query);
    if (!plan) return [];
    const read: Work<R, R[]> = async (table, options) => {
      const records = await this.select(plan, query, table, options);
      // With `orderBy` the order of the database is the one asked for and must stay; only a plain
      // lookup by keys is put back in the order of the keys.
      return plan.kind === 'index' && !query.orderBy ? this.sortByKeys(records, plan.selection) : records;
    };
    // The pages must be of one state of the table.
    return plan.kind === 'filterQuery'
      ? this.transaction('readonly', query, read)
      : this.runAlone('readonly', query, read);
  }

  async delete(query: QueryOptions<R>): Promise<R[]> {
    const plan = await this.createPlan(query);
    if (!plan) return [];
    return this.transaction('readwrite', query, async (table, options) => {
      if (plan.kind === 'index') {
        const { selection } = plan;
        // Five keys and a split factor of 2 make three selects and then three deletes. Both rounds
        // use the same chunks.
        const chunks = toChunks(selection.keys, plan.writeSplitFactor);
        // All reads have to end before the first delete goes out, since the deleted rows are the
        // answer.
        const records = await Promise.all(
          chunks.map((keys) => table.selectByIndex({ ...selection, keys }, options)),
        );
        await Promise.all(chunks.map((keys) => table.deleteByIndex({ ...selection, keys }, options)));
        return records.flat();
      }
      // The rows are deleted by the primary keys of what was read, so these members are read even
      // if the caller did not name them. They are then part of the answer as well.
      const fields = this.ensureFieldsWithPKey(query.fields);
      const records = await this.select(plan, { ...query, fields }, table, options);
      await this.deleteRecords(records, plan, table, options);
      return records;
    });
  }

  async purge(query: QueryOptions<R>): Promise<void> {
    const plan = await this.createPlan(query);
    // Only the filter function can tell which rows go, so they have to be read after all; `delete`
    // does that and its answer is dropped. The other plans need one statement and no reading.
    if (plan?.kind === 'filterQuery') await this.delete(query);
    else if (plan)
      await this.runAlone('readwrite', query, (table, options) =>
        plan.kind === 'index'
          ? table.deleteByIndex(plan.selection, options)
          : table.deleteByQuery(plan.selection, options),
      );
  }

  async set(records: readonly R[], options: SetOptions<R> = {}): Promise<SetResult<R>> {
    const { isEqual, normalize } = options;
    const given = normalize ? records.map((record) => normalize(record)) : records;
    // Runs after `normalize`, which may fill members in, and before the transaction, so that an
    // incomplete record fails without one being opened.
    checkRequiredFields(given, this.schema);
    return this.transaction('readwrite', options, async (table, inTransaction) => {
      // Keeps the order of `given`: the key at a position belongs to the record at that position.
      const keys = given.map((record) => this.getPrimaryKey(record));
      const fields = this.ensureFieldsWithPKey(options.fields);
      const found = keys.length > 0 ? await table.selectByIndex({ keys, fields }, inTransaction) : [];
      // A key of several members is an object, which a Map would compare by identity. Its JSON
      // text makes equal keys meet.
      const foundByKey = new Map(found.map((record) => [JSON.stringify(this.getPrimaryKey(record)), record]));
      // The rows come in any order and may be fewer than the keys. This lines them up with `given`
      // again, with undefined where nothing is stored.
      const stored = keys.map((key) => foundByKey.get(JSON.stringify(key)));
      const result = compareWithStored(given, stored, isEqual);
      const values = [...result.added, ...result.updated];
      // `inTransaction` is spread last, so the insert joins the transaction in which the stored
      // records were read.
      if (values.length > 0)
        await this.insertIntoTable({ values, orReplace: true }, { ...options, ...inTransaction });
      return result;
    });
  }

  async update(query: UpdateOptions<R>): Promise<R[]> {
    const plan = await this.createPlan(query);
    if (!plan) return [];
    // `mutate` wins when `replacements` is given as well; with neither, nothing is changed and the
    // answer is empty.
    if (query.mutate) return this.updateByMutate(plan, query, query.mutate);
    return query.replacements ? this.updateByReplacements(plan, query, query.replacements) : [];
  }

  clear(options: CallOptions = {}): Promise<void> {
    return this.runAlone('readwrite', options, (table, inTransaction) => table.deleteAllRows(inTransaction));
  }

  private updateByMutate(plan: QueryPlan, query: UpdateOptions<R>, mutate: (record: R) => R): Promise<R[]> {
    return this.transaction('readwrite', query, async (table, options) => {
      // The changed records are written back whole in place of the old ones, so they must be read
      // whole, whatever `fields` says.
      const records = await this.select(plan, { ...query, fields: '*' }, table, options);
      const changed = getChangedRecords(records, mutate, query.isEqual);
      if (changed.length === 0) return changed;
      checkRequiredFields(changed, this.schema);
      // With 250 changed records and a page size of 100 there are three inserts of 100, 100 and 50
      // records. `insertIntoTable` may cut each of them further by the write split factor.
      const chunks = plan.kind === 'index' ? [changed] : toChunks(changed, plan.pageSize);
      // Keeps the caller's split factor, while the transaction of this work replaces the one in
      // the query.
      const insertOptions = { ...query, ...options };
      await Promise.all(
        chunks.map((values) => this.insertIntoTable({ values, orReplace: true }, insertOptions)),
      );
      return changed;
    });
  }

  private updateByReplacements(plan: QueryPlan, query: UpdateOptions<R>, replacements: object): Promise<R[]> {
    return this.transaction('readwrite', query, async (table, options) => {
      // For these two kinds SQL finds the rows itself, so one statement both changes and answers
      // them.
      if (plan.kind === 'index') return table.updateByIndex({ ...plan.selection, replacements }, options);
      if (plan.kind === 'query') return table.updateByQuery({ ...plan.selection, replacements }, options);
      // The filter picks rows in memory, and the updates then address them by primary key, which
      // must therefore be among the members read.
      const fields = this.ensureFieldsWithPKey(query.fields);
      const records = await this.select(plan, { ...query, fields }, table, options);
      // The pages answer with the fields the caller asked for, without the key members added for
      // the reading. Without a match there are no pages and the answer is empty.
      const changed = await Promise.all(
        this.getKeyPages(records, plan).map((keys) =>
          table.updateByIndex({ keys, fields: query.fields, replacements }, options),
        ),
      );
      return changed.flat();
    });
  }

  /**
   * For one statement, which needs no transaction: that would be two more messages to the native side, and whoever
   * wants to write would wait for the last of them.
   */
  private async runAlone<T>(mode: TransactionMode, options: CallOptions, work: Work<R, T>): Promise<T> {
    // A statement inside the caller's transaction has to stay in it, even when it is the only one.
    if (options.transaction) return this.transaction(mode, options, work);
    // The table is awaited only if it is a promise, so with a table at hand the work starts in
    // this same turn. `isAlone` then spares the table its own wait for the settings.
    const table = this.init.getTable();
    // The page may end before it gets another turn.
    return work(table instanceof Promise ? await table : table, { isAlone: true });
  }

  /** Runs the work in the caller's transaction while that can be used, else in one of its own. */
  private async transaction<T>(mode: TransactionMode, options: CallOptions, work: Work<R, T>): Promise<T> {
    const table = await this.init.getTable();
    const { transaction: given } = options;
    // The settings are read only when the caller brought no transaction. With the flag set, the
    // work gets empty options and its statements are not bound together.
    if (!given && (await this.schema.getSys()).doNotWrapAtomicRequestsInTransaction) return work(table, {});

    // Not "auto": that would commit half of the work whenever a setting is slow to read.
    const transaction = this.init.transport.startTransaction(mode, 'manual', given);
    // Getting the same transaction back means that the caller owns it and finishes it; only one
    // opened here is handed to `completeTransaction`.
    if (transaction === given) return work(table, { transaction });
    return completeTransaction(transaction, () => work(table, { transaction }));
  }

  private async insertIntoTable(selection: InsertSelection, options: CallOptions): Promise<void> {
    const { values } = selection;
    // An empty list must end here, since `toChunks` would make one empty chunk of it and so a
    // statement without values.
    if (values.length === 0) return;
    checkRequiredFields(values, this.schema);
    // The default is worked out only when the call gives no factor, and a single record cannot be
    // split, so the settings are not read for it.
    const {
      writeSplitFactor = values.length > 1 ? (await this.schema.getSys()).writeSplitFactor : undefined,
    } = options;
    const chunks = toChunks(values, writeSplitFactor);
    const insert: Work<R, void> = async (table, inTransaction) => {
      // One chunk after the other, in the order of the records; a failing chunk keeps the later
      // ones from being sent.
      for (const chunk of chunks) await table.insert({ ...selection, values: chunk }, inTransaction);
    };
    // One chunk is one statement and can go alone. With 250 records and a factor of 100 there are
    // three, which need a transaction to hold together.
    await (chunks.length === 1
      ? this.runAlone('readwrite', options, insert)
      : this.transaction('readwrite', options, insert));
  }

  /**
   * Goes by the primary keys of the records, whatever index or range found them, so just the
   * records that were read are deleted.
   */
  private async deleteRecords(
    records: readonly R[],
    plan: QueryPlan,
    table: SQLTable<R>,
    options: StatementOptions,
  ): Promise<void> {
    await Promise.all(this.getKeyPages(records, plan).map((keys) => table.deleteByIndex({ keys }, options)));
  }

  private getKeyPages(records: readonly R[], { pageSize }: QueryPlan): (readonly KeySource[])[] {
    // Without records there must be no page at all, or a statement with an empty list of keys
    // would be sent.
    if (records.length === 0) return [];
    return toChunks(
      records.map((record) => this.getPrimaryKey(record)),
      pageSize,
    );
  }

  /** Nothing when the query names no records at all. */
  private async createPlan(query: QueryOptions<R>): Promise<QueryPlan | undefined> {
    const selected = this.queryToSelection(query);
    // An empty list of keys matches nothing, so the caller can answer without the settings, a
    // transaction or a statement. A query without keys or range still gets a plan: it means the
    // whole table.
    if (selected.kind === 'index' && selected.selection.keys.length === 0) return undefined;
    const settings = await this.schema.getSys();
    // The call's own values come before the settings. A page size of 0 falls through to the next
    // source, while a split factor of 0 is kept and means one piece.
    return {
      ...selected,
      pageSize: query.paginationPageSize || getPaginationPageSize(settings),
      writeSplitFactor: query.writeSplitFactor ?? settings.writeSplitFactor,
    };
  }

  private queryToSelection(query: QueryOptions<R>): QuerySelected {
    const { keys, index, range, search, filter, fields, orderBy, limit, offset } = query;
    const bounds = { fields, orderBy, limit, offset };
    // Keys are looked at first and settle the plan; `range`, `search` and `filter` are then left
    // aside.
    if (keys) {
      checkKeys(keys);
      return { kind: 'index', selection: { ...bounds, keys, index } };
    }
    const { primaryKeys, keyRange } = unwrapRange(this.schema, index, range);
    // A range that comes down to primary keys becomes a lookup by keys. The index is left out,
    // because these are not keys of that index.
    if (primaryKeys) return { kind: 'index', selection: { ...bounds, keys: primaryKeys } };
    // The filter only decides the kind; it is not part of the selection and is applied while
    // paging.
    return { kind: filter ? 'filterQuery' : 'query', selection: { ...bounds, ...keyRange, index, search } };
  }

  private select(
    { kind, selection, pageSize }: QueryPlan,
    query: QueryOptions<R>,
    table: SQLTable<R>,
    options: StatementOptions,
  ): Promise<R[]> {
    // Taken from the query and not from the plan, since callers may have widened the fields after
    // the plan was made.
    const { fields } = query;
    if (kind === 'index') return table.selectByIndex({ ...selection, fields }, options);
    if (kind === 'query') return table.selectByQuery({ ...selection, fields }, options);
    // The page size takes the place of the caller's limit in the statement; the limit itself is
    // still read from `query`.
    return this.paginateByQuery({ ...selection, fields, limit: pageSize }, query, table, options);
  }

  /** Rows come a page at a time, since the filter has to see each of them. */
  private async paginateByQuery(
    page: QuerySelection & { limit: number },
    query: QueryOptions<R>,
    table: SQLTable<R>,
    options: StatementOptions,
  ): Promise<R[]> {
    // Here `limit` and `offset` count the records that pass the filter, not the rows of the table.
    const { filter = () => true, limit = Number.POSITIVE_INFINITY, offset = 0 } = query;
    const found: R[] = [];
    // With offset 5 and limit 10 the loop needs 15 matches. If pages of 100 rows give 8 and then
    // 12, it stops at 20, and the slice from 5 to 15 answers ten.
    for (let start = 0; found.length < offset + limit; start += page.limit) {
      const records = await table.selectByQuery({ ...page, offset: start }, options);
      for (const record of records) if (filter(record)) found.push(record);
      // A page that is not full is the last one. A table of exactly 200 rows takes a third, empty
      // read at 100 rows a page.
      if (records.length < page.limit) break;
    }
    return found.slice(offset, offset + limit);
  }

  /** The database answers in an order of its own; callers get the records as they named them. */
  private sortByKeys(records: R[], { keys, index }: IndexSelection): R[] {
    if (keys.length < 2) return records;
    const paths = toPaths(index === undefined ? this.schema.primaryKey : getIndexKeyPath(this.schema, index));
    // The members of a key become one text in the order of the paths, so that keys and records can
    // be compared by it.
    const textOf = (getMember: (path: string) => unknown): string => JSON.stringify(paths.map(getMember));
    // For the keys "b" and "a" the texts `["b"]` and `["a"]` get positions 0 and 1, so rows that
    // arrive as a, b are answered as b, a. A key given twice counts at its last position.
    const positions = new Map(
      keys.map((key, position) => [textOf((path) => (isObject(key) ? key[path] : key)), position]),
    );
    // Sorting is stable: several records with the same index key keep the order in which the
    // database answered them.
    return records
      .map((record) => ({ record, position: positions.get(textOf((path) => getByPath(record, path))) ?? 0 }))
      .sort((first, second) => first.position - second.position)
      .map(({ record }) => record);
  }
}
