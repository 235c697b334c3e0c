/*
 * Answers queries with IndexedDB requests on the store it is given, and so within that store's
 * transaction. Named keys get one request apiece. Other queries become a `Scan`, which `read`
 * serves with a bulk request where that gives the same answer and with the cursor of `walk` where
 * it does not. `iterate` always takes the cursor, because its visitor may change records through
 * it.
 */
import {
  createKeyReader,
  getIndexKeyPath,
  type Key,
  type KeyRange,
  type KeySource,
  toKey,
  unwrapRange,
} from '../key-range';
import { getByPath } from '../member-path';
import { checkKeys } from '../required-fields';
import { type TableSchema, toPaths } from '../table-schema';
import type { QueryOptions } from '../table-store';
import { getAllRecords } from './get-all-records';
import { createRecordPredicate } from './record-predicate';
import { requestResult } from './request';

/** What a query without keys asks for, worked out once. */
interface Scan<R> {
  source: IDBObjectStore | IDBIndex;
  range: IDBKeyRange | null;
  /** Only positions at these keys count. */
  keys: Key[] | undefined;
  /** Absent when every record counts. */
  isTaken: ((record: R) => boolean) | undefined;
  isDescending: boolean;
  limit: number;
  offset: number;
}

/** The cursor stands on the record, which may be changed or deleted through it. */
export type RecordVisitor<R> = (at: { data: R; cursor: IDBCursorWithValue; store: IDBObjectStore }) => void;

/**
 * Null means no restriction. A range needs at least one bound, as IndexedDB refuses an undefined
 * one. Lower 5 open with upper 9 closed gives 5 < key <= 9.
 */
function toIdbRange(range: KeyRange | undefined): IDBKeyRange | null {
  if (!range) return null;
  const { lower, upper, lowerOpen, upperOpen } = range;
  if (lower === undefined) return IDBKeyRange.upperBound(upper, upperOpen);
  if (upper === undefined) return IDBKeyRange.lowerBound(lower, lowerOpen);
  return IDBKeyRange.bound(lower, upper, lowerOpen, upperOpen);
}

function createRecordTest<R extends object>({
  filter,
  search,
}: QueryOptions<R>): ((record: R) => boolean) | undefined {
  const isFound = search && createRecordPredicate(search);
  // Returns undefined when neither is given, which is what lets `read` and `readKeys` take their
  // quick ways.
  if (!filter || !isFound) return filter ?? isFound;
  return (record) => filter(record) && isFound(record);
}

/** Finds the records of a query in an object store. */
export class RecordReader<R extends object> {
  private readonly schema: TableSchema<R>;
  /** The primary key of a record, or of what names one. */
  readonly primaryKeyMap: (value: unknown) => unknown;

  constructor(schema: TableSchema<R>) {
    this.schema = schema;
    this.primaryKeyMap = createKeyReader(schema.primaryKey);
  }

  async read(store: IDBObjectStore, query: QueryOptions<R>): Promise<R[]> {
    // Results follow the order of the keys, and a key given twice yields its records twice. Range,
    // filter, order, limit and offset play no part here.
    if (query.keys) {
      const found = await this.askByKeys<R>(store, query.keys, query.index, 'getAll');
      return found.flat();
    }
    const scan = this.createScan(store, query);
    const { source, range, isTaken, isDescending, limit, offset } = scan;
    const isWhole = limit === Number.POSITIVE_INFINITY;
    // The first records of the range are the answer only if nothing is skipped, filtered or
    // reversed. A limit of 0 is left to the cursor, since `getAll` takes a count of 0 as no limit.
    const isHead = limit > 0 && offset === 0 && !isDescending && !isTaken;
    if (scan.keys || !(isWhole || isHead)) {
      const visited: R[] = [];
      await this.walk(scan, (record) => visited.push(record));
      return visited;
    }

    // Answers with many records arrive many times sooner than a cursor that stops at each.
    const records = isWhole
      ? await getAllRecords<R>(source, range)
      : await requestResult<R[]>(source.getAll(range, limit));
    // `getAll` answers in ascending order. Reversing comes before the offset, so that the offset
    // skips from the end the query starts at, and filtering comes before it too, so that only
    // matches are skipped. The limit needs no step: it is infinite or was given to the request.
    if (isDescending) records.reverse();
    const taken = isTaken ? records.filter(isTaken) : records;
    return offset > 0 ? taken.slice(offset) : taken;
  }

  /** As `read`, without fetching the records where that can be avoided. */
  async readKeys(store: IDBObjectStore, query: QueryOptions<R>): Promise<IDBValidKey[]> {
    if (query.keys) {
      // On an index `getAllKeys` still answers with primary keys, which is what deleting needs.
      const found = await this.askByKeys<IDBValidKey>(store, query.keys, query.index, 'getAllKeys');
      return found.flat();
    }
    const { source, range, keys, isTaken, limit, offset } = this.createScan(store, query);
    // A filter has to see the record itself, and an offset or limit counts only records that pass,
    // so these cases go through `read`.
    if (keys || isTaken || limit !== Number.POSITIVE_INFINITY || offset > 0) {
      return (await this.read(store, query)).map((record) => this.getStoredKey(record));
    }
    return requestResult(source.getAllKeys(range));
  }

  iterate(store: IDBObjectStore, query: QueryOptions<R>, visit: RecordVisitor<R>): Promise<void> {
    return this.walk(this.createScan(store, query), (data, cursor) => visit({ data, cursor, store }));
  }

  count(store: IDBObjectStore, { index, range }: QueryOptions<R>): Promise<number> {
    if (index === undefined) return requestResult(store.count());
    const { keyRange } = unwrapRange(this.schema, index, range);
    return requestResult(store.index(index).count(toIdbRange(keyRange) ?? undefined));
  }

  getStoredKey(record: R): Key {
    const { primaryKey } = this.schema;
    if (typeof primaryKey === 'string') return toKey(getByPath(record, primaryKey));
    // The parts have to stand in the order of the schema's key path, or the key would name another
    // record.
    return toPaths(primaryKey).map((path) => toKey(getByPath(record, path)));
  }

  private askByKeys<T>(
    store: IDBObjectStore,
    keys: readonly KeySource[],
    index: string | undefined,
    method: 'getAll' | 'getAllKeys',
  ): Promise<T[][]> {
    // Checked first, so that a bad key fails the call before any request is placed.
    checkKeys(keys);
    const source = index === undefined ? store : store.index(index);
    const readKey = this.mapKey(index);
    const ask = (key: KeySource): IDBRequest => source[method](toKey(readKey(key)));
    return Promise.all(keys.map((key): Promise<T[]> => requestResult(ask(key))));
  }

  private createScan(store: IDBObjectStore, query: QueryOptions<R>): Scan<R> {
    const { index, orderBy, limit = Number.POSITIVE_INFINITY, offset = 0 } = query;
    const { keyRange, primaryKeys } = unwrapRange(this.schema, index, query.range);
    // `walk` compares with `cursor.key`, which on an index is the index key and not the primary
    // one.
    const readKey = this.mapKey(index);
    return {
      source: index === undefined ? store : store.index(index),
      range: toIdbRange(keyRange),
      keys: primaryKeys?.map((key) => toKey(readKey(key))),
      isTaken: createRecordTest(query),
      isDescending: orderBy === 'desc',
      limit,
      offset,
    };
  }

  /** Record by record, so that a search for a few does not read them all. */
  private walk(scan: Scan<R>, visit: (record: R, cursor: IDBCursorWithValue) => void): Promise<void> {
    const { source, range, keys, isTaken, isDescending, limit, offset } = scan;
    const request = source.openCursor(range, isDescending ? 'prev' : 'next');
    // Counts matches including skipped ones. With offset 1 and limit 2, the first match only
    // raises it to 1, the second and third are visited, and at 3 the walk ends.
    let found = 0;
    return new Promise((resolve, reject) => {
      const step = (): void => {
        const cursor = request.result;
        // Checked on arrival as well, because with a limit of 0 the first record must not be
        // visited.
        if (!cursor || found >= offset + limit) {
          resolve();
          return;
        }
        // Keys may be lists or dates, which `===` would compare by identity; `cmp` compares their
        // values.
        const isWanted = !keys || keys.some((key) => indexedDB.cmp(key, cursor.key) === 0);
        if (isWanted && (!isTaken || isTaken(cursor.value))) {
          found += 1;
          if (found > offset) visit(cursor.value, cursor);
        }
        // Moves on only after the visit: once `continue` is called, the cursor can no longer
        // update or delete its record. The visitor must not move the cursor itself, as a second
        // call would throw.
        if (found < offset + limit) cursor.continue();
        else resolve();
      };
      request.onsuccess = () => {
        // An exception in an event handler does not reach the promise, which would then stay
        // pending.
        try {
          step();
        } catch (error) {
          // The filter and the visit are the caller's.
          reject(error);
        }
      };
      request.onerror = () => reject(request.transaction?.error ?? request.error);
    });
  }

  /** Reads the key of an index, or the primary key when none is named. */
  private mapKey(index: string | undefined): (value: unknown) => unknown {
    return index === undefined ? this.primaryKeyMap : createKeyReader(getIndexKeyPath(this.schema, index));
  }
}
