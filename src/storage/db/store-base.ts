import { isFunction } from '@/foundation/guards';
import { type KeySource, toKey } from './key-range';
import { getByPath } from './member-path';
import { type TableSchema, toPaths } from './table-schema';
import type { Fields } from './table-store';

/** Throws what the caller is to see, or returns: the failed call then ends without a value. */
export type StoreErrorHandler = (cause: unknown) => void;

export interface StoreInit<R extends object> {
  readonly schema: TableSchema<R>;
}

/** The same store, whose every failure reaches the database's handler: that decides what the caller gets to see. */
export function routeStoreErrors<S extends object>(store: S, handleError: StoreErrorHandler): S {
  return new Proxy(store, {
    get(target, name) {
      const member: unknown = Reflect.get(target, name);
      if (!isFunction(member)) return member;
      return async (...args: unknown[]) => {
        try {
          return await member.apply(target, args);
        } catch (error) {
          return handleError(error);
        }
      };
    },
  });
}

/** What the stores of both engines share. */
export class StoreBase<R extends object, I extends StoreInit<R>> {
  protected readonly init: I;
  readonly schema: TableSchema<R>;

  constructor(init: I) {
    this.init = init;
    this.schema = init.schema;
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
