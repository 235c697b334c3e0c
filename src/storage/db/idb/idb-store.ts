/*
 * Carries out the calls of one table on its object store, in the caller's transaction or in a new
 * one. Apart from `startTransaction`, the methods go through `transaction`, which gets the
 * connection and guards the work with `untilLost`; for a new transaction `runAlone` then sees to
 * commit or abort. Finding records is left to `RecordReader`. Methods that depend on stored
 * records read and write within one transaction, so no other write comes in between.
 */
import { deepMerge } from '@/foundation/plain-data';
import { DbTransaction, type TransactionControl, type TransactionMode } from '../db-transaction';
import { isKey, type KeySource, toKey } from '../key-range';
import { compareWithStored, getChangedRecords } from '../record-changes';
import { checkRequiredFields } from '../required-fields';
import { StoreBase, type StoreInit } from '../store-base';
import type {
  CallOptions,
  QueryOptions,
  SetOptions,
  SetResult,
  TableStore,
  UpdateOptions,
} from '../table-store';
import { RecordReader, type RecordVisitor } from './record-reader';
import { requestResult } from './request';
import { abortTransaction, commitTransaction, watchTransactionEnd } from './transaction-end';
import { untilLost } from './until-lost';

interface IdbStoreInit<R extends object> extends StoreInit<R> {
  readonly name: string;
  /** The connection, opened on first use. */
  readonly getDb: () => IDBDatabase | Promise<IDBDatabase>;
}

/**
 * May wait only for requests of its own transaction: IndexedDB commits one that is left without
 * requests.
 */
type Work<T> = (store: IDBObjectStore) => T | Promise<T>;

function getNative({ native }: DbTransaction): IDBTransaction {
  if (native instanceof IDBTransaction) return native;
  throw new TypeError('The transaction belongs to another database engine');
}

/** Records are merged member by member; lists and everything else are replaced. */
function mergeReplacements<R extends object>(record: R, replacements: object): R {
  return deepMerge(record, replacements, { arrayMerge: (_stored, given) => given });
}

/** A table kept in an object store of IndexedDB. */
export class IdbStore<R extends object> extends StoreBase<R, IdbStoreInit<R>> implements TableStore<R> {
  /**
   * Field initializers run after the base constructor, which is why the schema can be used here.
   */
  private readonly reader = new RecordReader(this.schema);

  async startTransaction(
    mode: TransactionMode,
    controlOrTransaction?: TransactionControl | DbTransaction,
  ): Promise<DbTransaction> {
    if (DbTransaction.isTransaction(controlOrTransaction)) {
      DbTransaction.checkTransactionMode(mode, controlOrTransaction);
      return controlOrTransaction;
    }
    const db = await this.init.getDb();
    return DbTransaction.fromIDBTransaction(db.transaction(this.init.name, mode));
  }

  get(key: KeySource, options?: CallOptions): Promise<R | undefined> {
    return this.transaction<R | undefined>('readonly', options, (store) =>
      requestResult(store.get(toKey(this.reader.primaryKeyMap(key)))),
    );
  }

  /**
   * A key that exists already fails its request and, in a transaction of its own, the whole batch
   * with it.
   */
  add(records: readonly R[], options?: CallOptions): Promise<void> {
    return this.write('add', records, options);
  }

  /**
   * Replaces whole records; of two with the same key in the list, the later one stays.
   */
  put(records: readonly R[], options?: CallOptions): Promise<void> {
    return this.write('put', records, options);
  }

  /** Counts what the range holds, and everything when no index is named; it looks at nothing else. */
  count(query: QueryOptions<R> = {}): Promise<number> {
    return this.transaction('readonly', query, (store) => this.reader.count(store, query));
  }

  async find(query: QueryOptions<R> = {}): Promise<R[]> {
    // An empty list names no record, which is answered without opening the database.
    if (query.keys?.length === 0) return [];
    return this.transaction('readonly', query, (store) => this.reader.read(store, query));
  }

  /**
   * The visit runs inside the cursor's event and is not awaited, so its changes have to be
   * requested synchronously.
   */
  iterate(mode: TransactionMode, query: QueryOptions<R>, visit: RecordVisitor<R>): Promise<void> {
    return this.transaction(mode, query, (store) => this.reader.iterate(store, query, visit));
  }

  async delete(query: QueryOptions<R>): Promise<R[]> {
    if (query.keys?.length === 0) return [];
    return this.transaction('readwrite', query, async (store) => {
      const records = await this.reader.read(store, query);
      const keys = records.map((record) => this.reader.getStoredKey(record));
      await this.requestAll(keys, (key) => store.delete(key), query);
      return records;
    });
  }

  /**
   * Unlike `delete` it returns nothing, so the keys are enough and the records need not be fetched
   * where the query allows it.
   */
  async purge(query: QueryOptions<R>): Promise<void> {
    if (query.keys?.length === 0) return;
    return this.transaction('readwrite', query, async (store) => {
      const keys = await this.reader.readKeys(store, query);
      await this.requestAll(keys, (key) => store.delete(key), query);
    });
  }

  async set(records: readonly R[], options: SetOptions<R> = {}): Promise<SetResult<R>> {
    const { isEqual, normalize } = options;
    // Comes first, so that the check, the comparison and the store all see the normalized form.
    const given = normalize ? records.map((record) => normalize(record)) : records;
    checkRequiredFields(given, this.schema);
    return this.transaction('readwrite', options, async (store) => {
      // The lookups finish before anything is written. Two given records with the same key are
      // thus both compared with the state before the call.
      const stored = await Promise.all(given.map((record) => this.findStored(store, record)));
      const result = compareWithStored(given, stored, isEqual);
      await this.requestAll([...result.added, ...result.updated], (record) => store.put(record), options);
      return result;
    });
  }

  async update(query: UpdateOptions<R>): Promise<R[]> {
    const { replacements, isEqual } = query;
    // `replacements` take precedence over `mutate`; with neither, nothing is opened and nothing
    // changes.
    const mutate = replacements ? (record: R) => mergeReplacements(record, replacements) : query.mutate;
    if (query.keys?.length === 0 || !mutate) return [];
    return this.transaction('readwrite', query, async (store) => {
      const changed = getChangedRecords(await this.reader.read(store, query), mutate, isEqual);
      // Checked before the first `put`, so one incomplete result keeps the whole update from being
      // written.
      checkRequiredFields(changed, this.schema);
      await this.requestAll(changed, (record) => store.put(record), query);
      return changed;
    });
  }

  clear(options?: CallOptions): Promise<void> {
    return this.transaction('readwrite', options, async (store) => {
      await requestResult(store.clear());
    });
  }

  /** Runs the work in the caller's transaction, or in one of its own that it sees through to the end. */
  private async transaction<T>(
    mode: TransactionMode,
    options: CallOptions | undefined,
    work: Work<T>,
  ): Promise<T> {
    const { name, getDb } = this.init;
    if (options?.transaction) {
      DbTransaction.checkTransactionMode(mode, options.transaction);
      const native = getNative(options.transaction);
      // Ending this transaction stays with the caller, who may have more work for it; only the
      // time limit of `untilLost` aborts it from here.
      return untilLost(native, () => work(native.objectStore(name)));
    }
    const opened = getDb();
    // The page may end before it gets another turn.
    const db = opened instanceof Promise ? await opened : opened;
    // The limit of `untilLost` starts after this, so time spent on opening does not count towards
    // it.
    const native = db.transaction(name, mode);
    return untilLost(native, () => this.runAlone(native, work));
  }

  private async runAlone<T>(native: IDBTransaction, work: Work<T>): Promise<T> {
    const store = native.objectStore(this.init.name);
    // What was read is read, however the transaction ends; waiting for that costs a tenth of the time.
    if (native.mode === 'readonly') return work(store);

    // The handlers have to be in place before the work starts, or an abort during it would be
    // missed.
    const end = watchTransactionEnd(native);
    let result: T;
    try {
      result = await work(store);
    } catch (error) {
      // All or nothing: what was written before the failure goes too.
      abortTransaction(native);
      // After a failed request the transaction holds the original cause, while the work may have
      // met only a consequence. After an abort by the call above its error is null, and what the
      // work threw is passed on.
      throw native.error ?? error;
    }
    // It commits by itself. Told to, it could no longer be given up, and might still begin much later.
    await end;
    return result;
  }

  private async write(
    method: 'add' | 'put',
    records: readonly R[],
    options: CallOptions | undefined,
  ): Promise<void> {
    // Runs before the database is touched: one incomplete record refuses the whole list.
    checkRequiredFields(records, this.schema);
    if (records.length === 0) return;
    await this.transaction('readwrite', options, (store) => {
      // `requestAll` runs synchronously up to its first wait, so all requests are placed before
      // the commit below, after which no more would be accepted. A caller's transaction is not
      // committed, since it has to stay open for further work.
      const writing = this.requestAll(records, (record) => store[method](record), options);
      if (this.schema.isSafeAtOnce && !options?.transaction) commitTransaction(store.transaction);
      return writing;
    });
  }

  /** In a transaction of its own nobody waits for the requests: its end tells whether they were served. */
  private async requestAll<T>(
    list: readonly T[],
    request: (element: T) => IDBRequest,
    options: CallOptions | undefined,
  ): Promise<void> {
    let last: IDBRequest | undefined;
    for (const element of list) last = request(element);
    // Requests of a transaction are served in the order they were placed, so the answer to the
    // last one covers those before it. An empty list leaves nothing to wait for.
    if (options?.transaction && last) await requestResult(last);
  }

  private findStored(store: IDBObjectStore, record: R): Promise<R | undefined> {
    const key = this.reader.primaryKeyMap(record);
    // IndexedDB throws when asked for an invalid key, so a record without a usable one counts as
    // not stored.
    return isKey(key) ? requestResult<R | undefined>(store.get(key)) : Promise.resolve(undefined);
  }
}
