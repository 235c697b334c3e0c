import { isPlainObject } from '../objects/plain-object';

/**
 * Equal by content, for lists, records and dates. Other instances equal only themselves: two files or signals have
 * no fields to compare, and taking them for one would lose the second.
 */
export function isDeepEqual(first: unknown, second: unknown): boolean {
  try {
    return isEqual(first, second);
  } catch {
    // A record that contains itself, or one that refuses to be read.
    return false;
  }
}

function isEqual(first: unknown, second: unknown): boolean {
  if (first === second) return true;
  if (typeof first !== 'object' || typeof second !== 'object')
    return Number.isNaN(first) && Number.isNaN(second);
  if (Array.isArray(first) && Array.isArray(second)) {
    return (
      first.length === second.length && first.every((value, position) => isEqual(value, second[position]))
    );
  }
  if (first instanceof Date && second instanceof Date) return first.getTime() === second.getTime();
  if (!isPlainObject(first) || !isPlainObject(second)) return false;
  const keys = Object.keys(first);
  return (
    keys.length === Object.keys(second).length &&
    keys.every((key) => key in second && isEqual(first[key], second[key]))
  );
}
