import { hasOwn } from './has-own';

/** A plain record, also one made in another frame: no list, date, model or other instance of a class. */
export function isPlainObject(value: unknown): value is Record<string, unknown> {
  if (typeof value !== 'object' || value === null) return false;
  const prototype: object | null = Object.getPrototypeOf(value);
  if (prototype === null || prototype === Object.prototype) return true;
  // The record type of another frame is the only other one that nothing stands above and that makes records.
  return Object.getPrototypeOf(prototype) === null && hasOwn(prototype, 'isPrototypeOf');
}
