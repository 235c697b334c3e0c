import { isPlainObject } from '../objects/plain-object';
import { isLooselyEqual } from './loosely-equal';

/** From this depth on, objects are remembered, so that a circle ends. */
const WATCHED_DEPTH = 6;

/**
 * Whether a new value counts as a change. Lists and records are compared by content, a number equals its text;
 * dates and other instances without fields equal only themselves.
 */
export function differs(current: unknown, next: unknown): boolean {
  return differsAt(current, next, 0, undefined);
}

function differsAt(
  current: unknown,
  next: unknown,
  depth: number,
  seen: Map<object, unknown> | undefined,
): boolean {
  if (current === next) return false;
  if (typeof next !== 'object' || next === null) {
    const isValue = next !== null && next !== undefined;
    return isValue ? !isLooselyEqual(current, next) : true;
  }
  if (typeof current !== 'object' || current === null) return true;

  let known = seen;
  if (depth >= WATCHED_DEPTH) {
    known ??= new Map();
    // A pair that is being compared further up: any difference shows there.
    if (known.get(next) === current) return false;
    known.set(next, current);
  }
  return Array.isArray(next)
    ? differsAsList(current, next, depth + 1, known)
    : differsAsRecord(current, next, depth + 1, known);
}

function differsAsList(
  current: object,
  next: readonly unknown[],
  depth: number,
  seen: Map<object, unknown> | undefined,
): boolean {
  if (!Array.isArray(current) || current.length !== next.length) return true;
  return next.some((value, position) => differsAt(current[position], value, depth, seen));
}

function differsAsRecord(
  current: object,
  next: object,
  depth: number,
  seen: Map<object, unknown> | undefined,
): boolean {
  if (Array.isArray(current)) return true;
  const keys = Object.keys(next);
  if (keys.length !== Object.keys(current).length) return true;
  if (keys.length === 0) return !isPlainObject(next);
  return keys.some((key) => differsAt(Reflect.get(current, key), Reflect.get(next, key), depth, seen));
}
