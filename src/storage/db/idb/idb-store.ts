import { deepMerge } from '@/foundation/guards';
import { DbTransaction, type TransactionControl, type TransactionMode } from '../db-transaction';
import {
  createKeyReader,
  getIndexKeyPath,
  isKey,
  type Key,
  type KeyRange,
  type KeySource,
  toKey,
} from '../key-range';
import { getByPath } from '../member-path';
import { compareWithStored, getChangedRecords } from '../record-changes';
import { checkKeys, checkRequiredFields } from '../required-fields';
import { StoreBase, type StoreInit } from '../store-base';
import { toPaths } from '../table-schema';
import type {
  CallOptions,
  QueryOptions,
  SetOptions,
  SetResult,
  TableStore,
  UpdateOptions,
} from '../table-store';
import { createRecordPredicate } from './record-predicate';
import { requestResult } from './request';
import { abortTransaction, commitTransaction, watchTransactionEnd } from './transaction-end';

interface IdbStoreInit<R extends object> extends StoreInit<R> {
  readonly name: string;
  /** The connection, opened on first use. */
  readonly getDb: () => Promise<IDBDatabase>;
}

type Source = IDBObjectStore | IDBIndex;

export interface IteratedRecord<R> {
  data: R;
  /** Stands on the record; it may be deleted or updated through it. */
  cursor: IDBCursorWithValue;
  store: IDBObjectStore;
}

type Work<T> = (store: IDBObjectStore) => T | Promise<T>;

function toIdbRange(range: KeyRange | undefined): IDBKeyRange | null {
  if (!range) return null;
  const { lower, upper, lowerOpen, upperOpen } = range;
  if (lower === undefined) return IDBKeyRange.upperBound(upper, upperOpen);
  if (upper === undefined) return IDBKeyRange.lowerBound(lower, lowerOpen);
  return IDBKeyRange.bound(lower, upper, lowerOpen, upperOpen);
}

function getSource(store: IDBObjectStore, index: string | undefined): Source {
  return index === undefined ? store : store.index(index);
}

function getNative(transaction: DbTransaction): IDBTransaction {
  if (transaction.native instanceof IDBTransaction) return transaction.native;
  throw new TypeError('The transaction belongs to another database engine');
}

/** Search and filter together; nothing when every record counts. */
function createRecordTest<R extends object>({
  filter,
  search,
}: QueryOptions<R>): ((record: R) => boolean) | undefined {
  const isFound = search && createRecordPredicate(search);
  if (!filter || !isFound) return filter ?? isFound;
  return (record) => filter(record) && isFound(record);
}

/** Records are merged member by member; lists and everything else are replaced. */
function mergeReplacements<R extends object>(record: R, replacements: object): R {
  return deepMerge(record, replacements, { arrayMerge: (_stored, given) => given });
}

/** A table kept in an object store of IndexedDB. */
export class IdbStore<R extends object> extends StoreBase<R, IdbStoreInit<R>> implements TableStore<R> {
  private readonly readPrimaryKey = createKeyReader(this.schema.primaryKey);

  startTransaction(
    mode: TransactionMode,
    controlOrTransaction?: TransactionControl | DbTransaction,
  ): Promise<DbTransaction> {
    return this.routeErrors(async () => {
      if (DbTransaction.isTransaction(controlOrTransaction)) {
        DbTransaction.checkTransactionMode(mode, controlOrTransaction);
        return controlOrTransaction;
      }
      const db = await this.init.getDb();
      return DbTransaction.fromIDBTransaction(db.transaction(this.init.name, mode));
    });
  }

  get(key: KeySource, options?: CallOptions): Promise<R | undefined> {
    return this.routeErrors(() =>
      this.run<R | undefined>('readonly', options?.transaction, (store) =>
        requestResult(store.get(toKey(this.readPrimaryKey(key)))),
      ),
    );
  }

  add(records: readonly R[], options?: CallOptions): Promise<void> {
    return this.write('add', records, options?.transaction);
  }

  put(records: readonly R[], options?: CallOptions): Promise<void> {
    return this.write('put', records, options?.transaction);
  }

  /** Counts what the range holds, and everything when no index is named; other conditions are not looked at. */
  count({ index, range, transaction }: QueryOptions<R> = {}): Promise<number> {
    return this.routeErrors(() => {
      const keyRange = index === undefined ? undefined : this.unwrapRange(index, range).keyRange;
      return this.run('readonly', transaction, (store) =>
        requestResult(getSource(store, index).count(toIdbRange(keyRange) ?? undefined)),
      );
    });
  }

  find(query: QueryOptions<R> = {}): Promise<R[]> {
    return this.routeErrors(() => {
      if (query.keys?.length === 0) return [];
      return this.run('readonly', query.transaction, (store) => this.read(store, query));
    });
  }

  delete(query: QueryOptions<R>): Promise<R[]> {
    return this.routeErrors(() => {
      if (query.keys?.length === 0) return [];
      return this.run('readwrite', query.transaction, async (store) => {
        const records = await this.read(store, query);
        await this.removeAll(store, records.map(this.getStoredKey), query.transaction);
        return records;
      });
    });
  }

  purge(query: QueryOptions<R>): Promise<void> {
    return this.routeErrors(() => {
      if (query.keys?.length === 0) return;
      return this.run('readwrite', query.transaction, async (store) => {
        await this.removeAll(store, await this.readPrimaryKeys(store, query), query.transaction);
      });
    });
  }

  set(records: readonly R[], options: SetOptions<R> = {}): Promise<SetResult<R>> {
    return this.routeErrors(() => {
      const { isEqual, normalize, transaction } = options;
      const given = normalize ? records.map((record) => normalize(record)) : records;
      checkRequiredFields(given, this.schema);
      return this.run('readwrite', transaction, async (store) => {
        const stored = await Promise.all(given.map((record) => this.findStored(store, record)));
        const result = compareWithStored(given, stored, isEqual);
        await this.writeAll(store, 'put', [...result.added, ...result.updated], transaction);
        return result;
      });
    });
  }

  update(query: UpdateOptions<R>): Promise<R[]> {
    return this.routeErrors(() => {
      const { replacements, isEqual, transaction } = query;
      const mutate = replacements ? (record: R) => mergeReplacements(record, replacements) : query.mutate;
      if (query.keys?.length === 0 || !mutate) return [];
      return this.run('readwrite', transaction, async (store) => {
        const changed = getChangedRecords(await this.read(store, query), mutate, isEqual);
        checkRequiredFields(changed, this.schema);
        await this.writeAll(store, 'put', changed, transaction);
        return changed;
      });
    });
  }

  clear(options?: CallOptions): Promise<void> {
    return this.routeErrors(() =>
      this.run('readwrite', options?.transaction, async (store) => {
        await requestResult(store.clear());
      }),
    );
  }

  /** Runs the work in the caller's transaction or in one of its own, which it sees through to the end. */
  private async run<T>(
    mode: TransactionMode,
    transaction: DbTransaction | undefined,
    work: Work<T>,
  ): Promise<T> {
    if (transaction) {
      DbTransaction.checkTransactionMode(mode, transaction);
      return work(getNative(transaction).objectStore(this.init.name));
    }
    const db = await this.init.getDb();
    const native = db.transaction(this.init.name, mode);
    const store = native.objectStore(this.init.name);
    if (mode === 'readonly') return work(store);

    const end = watchTransactionEnd(native);
    let result: T;
    try {
      result = await work(store);
    } catch (error) {
      // All or nothing: what was written before the failure goes too.
      abortTransaction(native);
      throw native.error ?? error;
    }
    commitTransaction(native);
    await end;
    return result;
  }

  private write(
    method: 'add' | 'put',
    records: readonly R[],
    transaction: DbTransaction | undefined,
  ): Promise<void> {
    return this.routeErrors(() => {
      checkRequiredFields(records, this.schema);
      if (records.length === 0) return;
      return this.run('readwrite', transaction, (store) =>
        this.writeAll(store, method, records, transaction),
      );
    });
  }

  /** In a transaction of its own nobody waits for the requests: its end tells whether they were served. */
  private async writeAll(
    store: IDBObjectStore,
    method: 'add' | 'put',
    records: readonly R[],
    transaction: DbTransaction | undefined,
  ): Promise<void> {
    let last: IDBRequest | undefined;
    for (const record of records) last = store[method](record);
    if (transaction && last) await requestResult(last);
  }

  private async removeAll(
    store: IDBObjectStore,
    keys: readonly IDBValidKey[],
    transaction: DbTransaction | undefined,
  ): Promise<void> {
    let last: IDBRequest | undefined;
    for (const key of keys) last = store.delete(key);
    if (transaction && last) await requestResult(last);
  }

  private async read(store: IDBObjectStore, query: QueryOptions<R>): Promise<R[]> {
    const { keys, index, orderBy, limit = Number.POSITIVE_INFINITY, offset = 0 } = query;
    if (keys) return this.readByKeys(store, keys, index);

    const { keyRange, primaryKeys } = this.unwrapRange(index, query.range);
    const isTaken = createRecordTest(query);
    const isWhole = limit === Number.POSITIVE_INFINITY;
    const isHead = limit > 0 && offset === 0 && orderBy !== 'desc' && !isTaken;
    if (primaryKeys || !(isWhole || isHead)) {
      const records: R[] = [];
      await this.iterate(store, query, ({ data }) => records.push(data));
      return records;
    }
    // One answer with all the records arrives many times sooner than a cursor that stops at each.
    const request: IDBRequest<R[]> = getSource(store, index).getAll(
      toIdbRange(keyRange),
      isWhole ? undefined : limit,
    );
    const records = await requestResult(request);
    if (orderBy === 'desc') records.reverse();
    const taken = isTaken ? records.filter(isTaken) : records;
    return offset > 0 ? taken.slice(offset) : taken;
  }

  private async readByKeys(store: IDBObjectStore, keys: readonly KeySource[], index?: string): Promise<R[]> {
    checkKeys(keys);
    const source = getSource(store, index);
    const readKey = this.createIndexKeyReader(index);
    const found = await Promise.all(
      keys.map((key): Promise<R[]> => requestResult(source.getAll(toKey(readKey(key))))),
    );
    return found.flat();
  }

  private async readPrimaryKeys(store: IDBObjectStore, query: QueryOptions<R>): Promise<IDBValidKey[]> {
    const { keys, index, range, search, filter, limit, offset } = query;
    if (keys) {
      checkKeys(keys);
      const source = getSource(store, index);
      const readKey = this.createIndexKeyReader(index);
      const found = await Promise.all(
        keys.map((key) => requestResult(source.getAllKeys(toKey(readKey(key))))),
      );
      return found.flat();
    }
    const { keyRange, primaryKeys } = this.unwrapRange(index, range);
    if (primaryKeys || search || filter || limit !== undefined || offset) {
      return (await this.read(store, query)).map(this.getStoredKey);
    }
    return requestResult(getSource(store, index).getAllKeys(toIdbRange(keyRange)));
  }

  private iterate(
    store: IDBObjectStore,
    query: QueryOptions<R>,
    visit: (record: IteratedRecord<R>) => void,
  ): Promise<void> {
    const { index, orderBy, limit = Number.POSITIVE_INFINITY, offset = 0 } = query;
    const { keyRange, primaryKeys } = this.unwrapRange(index, query.range);
    const readKey = this.createIndexKeyReader(index);
    const wantedKeys = primaryKeys?.map((key) => toKey(readKey(key)));
    const isTaken = createRecordTest(query);
    const request = getSource(store, index).openCursor(
      toIdbRange(keyRange),
      orderBy === 'desc' ? 'prev' : 'next',
    );
    let passed = 0;
    return new Promise((resolve, reject) => {
      const step = (): void => {
        const cursor = request.result;
        if (!cursor || passed >= offset + limit) {
          resolve();
          return;
        }
        const data: R = cursor.value;
        const isWanted = !wantedKeys || wantedKeys.some((key) => indexedDB.cmp(key, cursor.key) === 0);
        if (isWanted && (!isTaken || isTaken(data))) {
          if (passed >= offset) visit({ data, cursor, store });
          passed += 1;
        }
        cursor.continue();
      };
      request.onsuccess = () => {
        try {
          step();
        } catch (error) {
          reject(error);
        }
      };
      request.onerror = () => reject(request.transaction?.error ?? request.error);
    });
  }

  private createIndexKeyReader(index: string | undefined): (value: unknown) => unknown {
    return index === undefined ? this.readPrimaryKey : createKeyReader(getIndexKeyPath(this.schema, index));
  }

  private findStored(store: IDBObjectStore, record: R): Promise<R | undefined> {
    const key = this.readPrimaryKey(record);
    return isKey(key) ? requestResult<R | undefined>(store.get(key)) : Promise.resolve(undefined);
  }

  private readonly getStoredKey = (record: R): Key => {
    const { primaryKey } = this.schema;
    if (typeof primaryKey === 'string') return toKey(getByPath(record, primaryKey));
    return toPaths(primaryKey).map((path) => toKey(getByPath(record, path)));
  };
}
