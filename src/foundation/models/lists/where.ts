import { isLooselyEqual } from '../comparison/loosely-equal';
import { CORE, isModel } from '../model-core';

export type Predicate<T> = (element: T, position: number, collection: unknown) => unknown;
/** Fields with the values, or parts of values, that a record must hold. */
export type Pattern = Record<string, unknown>;

export interface WhereTest<T> {
  (element: T, position: number, collection: unknown): unknown;
  isWhere?: true;
  /** The fields that the pattern names. */
  keys?: string[];
}

/** The elements of a list, or the values of a record, that satisfy the predicate or hold the pattern. */
export function where<T>(
  collection: ArrayLike<T> | Record<string, T> | null | undefined,
  predicate: Predicate<T> | Pattern,
  context?: unknown,
): T[] {
  if (!collection) return [];
  const test = createIterator(predicate, context);
  if (isList(collection)) {
    return Array.from(collection).filter((element, position) => test(element, position, collection));
  }
  return Object.entries(collection as Record<string, T>)
    .filter(([key, value]) => Reflect.apply(test, undefined, [value, key, collection]))
    .map(([, value]) => value);
}
where.version = '0.1.4';
where.createIterator = createIterator;
where.notEqual = differsFromPattern;

export function createIterator<T>(predicate: Predicate<T> | Pattern, context?: unknown): WhereTest<T> {
  if (typeof predicate === 'function') {
    const test = predicate as Predicate<T>;
    return context === undefined ? test : test.bind(context);
  }
  const keys = Object.keys(predicate);
  const test: WhereTest<T> = (element) =>
    keys.every((key) => !differsFromPattern(readField(element, key), predicate[key]));
  test.isWhere = true;
  test.keys = keys;
  return test;
}

/** A value holds a pattern when it contains it: [1, 2] holds [1], and a record the fields that are named. */
function differsFromPattern(value: unknown, pattern: unknown): boolean {
  if (value === pattern) return false;
  const isPrimitive = ['string', 'number', 'boolean'].includes(typeof pattern);
  if (isPrimitive || (value === null) !== (pattern === null)) return !isLooselyEqual(value, pattern);
  if (!isRecord(value) || !isRecord(pattern)) return false;
  if (Array.isArray(pattern) !== Array.isArray(value)) return false;
  return Object.keys(pattern).some((key) => differsFromPattern(value[key], pattern[key]));
}

function readField(element: unknown, key: string): unknown {
  if (!isRecord(element)) return undefined;
  if (isModel(element) && !key.includes('.')) return element[CORE].attributes[key];
  return key.includes('.') && typeof element.get === 'function' ? element.get(key) : element[key];
}

function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null;
}

function isList<T>(collection: ArrayLike<T> | Record<string, T>): collection is ArrayLike<T> {
  // An empty model list has fields of its own beside its slots; a record may have a field named "length".
  return Symbol.iterator in collection || Number(collection.length) > 0;
}
