import { isObject } from '@/foundation/guards';
import { type KeyPath, type TableSchema, toPaths } from './table-schema';

/** Equals one record; a compound key is a list. */
export type Key = string | number | Key[];

/** A key, or a record that holds the key's members. */
export type KeySource = Key | object;

/** Bounds as IndexedDB orders them; the SQL engine reads the same record. */
export interface KeyRange {
  readonly lower?: Key;
  readonly upper?: Key;
  readonly lowerOpen: boolean;
  readonly upperOpen: boolean;
}

interface KeyRangeFactory {
  lowerBound(value: KeySource, open?: boolean): KeyRange;
  upperBound(value: KeySource, open?: boolean): KeyRange;
  bound(lower: KeySource, upper: KeySource, lowerOpen?: boolean, upperOpen?: boolean): KeyRange;
  only(value: KeySource): KeyRange;
}

/** The range of a query, or the primary keys of the records to take. */
export type RangeFunction = (factory: KeyRangeFactory) => KeyRange | readonly KeySource[];

function dataError(message: string): DOMException {
  return new DOMException(message, 'DataError');
}

export function isKey(value: unknown): value is Key {
  if (typeof value === 'number') return !Number.isNaN(value);
  return typeof value === 'string' || (Array.isArray(value) && value.every(isKey));
}

export function toKey(value: unknown): Key {
  if (isKey(value)) return value;
  throw dataError('The parameter is not a valid key.');
}

function rankKey(key: Key): number {
  if (typeof key === 'number') return 0;
  return typeof key === 'string' ? 1 : 2;
}

/** IndexedDB's order: numbers, then texts, then lists, which go member by member. */
function compareKeys(first: Key, second: Key): number {
  if (typeof first === 'object' && typeof second === 'object') {
    const shorter = Math.min(first.length, second.length);
    for (let index = 0; index < shorter; index += 1) {
      const order = compareKeys(first[index] ?? 0, second[index] ?? 0);
      if (order !== 0) return order;
    }
    return first.length - second.length;
  }
  const ranks = rankKey(first) - rankKey(second);
  if (ranks !== 0) return ranks;
  if (first === second) return 0;
  return first < second ? -1 : 1;
}

/** Reads a key by a key path; the result is what IndexedDB is asked for, valid or not. */
export function createKeyReader(keyPath: KeyPath | undefined): (value: unknown) => unknown {
  if (typeof keyPath === 'string') {
    return (value) => (isObject(value) ? value[keyPath] : value);
  }
  const paths = toPaths(keyPath);
  return (value) => (isObject(value) ? paths.map((path) => value[path]) : paths.map(() => undefined));
}

export function getIndexKeyPath(schema: TableSchema<object>, index: string): KeyPath {
  const description = schema.indexes?.[index];
  if (!description) throw new Error(`Index "${index}" is not described in the schema`);
  return description.keyPath;
}

/** Each builder works on its own, taken out of the record that the range function receives. */
function createKeyRangeFactory(schema: TableSchema<object>, index?: string): KeyRangeFactory {
  const readKey = createKeyReader(index === undefined ? undefined : getIndexKeyPath(schema, index));
  const keyOf = (value: KeySource): Key => toKey(readKey(value));
  return {
    lowerBound: (value, open = false) => ({ lower: keyOf(value), lowerOpen: open, upperOpen: true }),
    upperBound: (value, open = false) => ({ upper: keyOf(value), lowerOpen: true, upperOpen: open }),
    bound: (from, to, lowerOpen = false, upperOpen = false) => {
      const lower = keyOf(from);
      const upper = keyOf(to);
      const order = compareKeys(lower, upper);
      if (order > 0 || (order === 0 && (lowerOpen || upperOpen))) {
        throw dataError('The lower key is greater than the upper key.');
      }
      return { lower, upper, lowerOpen, upperOpen };
    },
    only: (value) => {
      const key = keyOf(value);
      return { lower: key, upper: key, lowerOpen: false, upperOpen: false };
    },
  };
}

export interface UnwrappedRange {
  primaryKeys?: readonly KeySource[];
  keyRange?: KeyRange;
}

function isKeyList(range: KeyRange | readonly KeySource[]): range is readonly KeySource[] {
  return Array.isArray(range);
}

export function unwrapRange(
  schema: TableSchema<object>,
  index: string | undefined,
  range: RangeFunction | undefined,
): UnwrappedRange {
  if (!range) return {};
  const result = range(createKeyRangeFactory(schema, index));
  if (isKeyList(result)) return { primaryKeys: result };
  if (index === undefined) throw new Error('cannot use key range without index');
  return { keyRange: result };
}
