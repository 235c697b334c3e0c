import { createKeyRangeFactory, type KeyRange, type KeySource, type RangeFunction, toKey } from './key-range';
import { getByPath } from './member-path';
import { type TableSchema, toPaths } from './table-schema';
import type { Fields } from './table-store';

/** Throws what the caller is to see, or returns: the failed call then ends without a value. */
export type StoreErrorHandler = (cause: unknown) => void;

export interface StoreInit<R extends object> {
  readonly schema: TableSchema<R>;
  readonly handleError: StoreErrorHandler;
}

export interface UnwrappedRange {
  primaryKeys?: readonly KeySource[];
  keyRange?: KeyRange;
}

function isKeyList(range: KeyRange | readonly KeySource[]): range is readonly KeySource[] {
  return Array.isArray(range);
}

/** What the stores of both engines share. */
export class StoreBase<R extends object, I extends StoreInit<R>> {
  protected readonly init: I;
  readonly schema: TableSchema<R>;

  constructor(init: I) {
    this.init = init;
    this.schema = init.schema;
  }

  /** Every failure of a call reaches the database's handler, which decides what the caller gets to see. */
  protected async routeErrors<T>(operation: () => T | Promise<T>): Promise<T> {
    try {
      return await operation();
    } catch (error) {
      this.init.handleError(error);
      return undefined as T;
    }
  }

  protected unwrapRange(index: string | undefined, range: RangeFunction | undefined): UnwrappedRange {
    if (!range) return {};
    const result = range(createKeyRangeFactory(this.schema, index));
    if (isKeyList(result)) return { primaryKeys: result };
    if (index === undefined) throw new Error('cannot use key range without index');
    return { keyRange: result };
  }

  /** The key's members under their own names when there are several. */
  protected getPrimaryKey(record: object): KeySource {
    const { primaryKey } = this.schema;
    if (typeof primaryKey === 'string') return toKey(getByPath(record, primaryKey));
    return Object.fromEntries(toPaths(primaryKey).map((path) => [path, toKey(getByPath(record, path))]));
  }

  protected ensureFieldsWithPKey(fields: Fields | undefined): Fields {
    if (fields === undefined || fields === '*') return '*';
    return [...new Set([...toPaths(this.schema.primaryKey), ...fields])];
  }
}
