import { useRef } from 'react';

/** Keeps the old object while the new one says the same, so that its readers are not drawn again. */
export function useDeepStableObject<T extends object>(value: T): T {
  const held = useRef(value);
  if (held.current !== value && !isDeepEqual(held.current, value)) held.current = value;
  return held.current;
}

export function isDeepEqual(a: unknown, b: unknown): boolean {
  if (Object.is(a, b)) return true;
  if (typeof a !== 'object' || typeof b !== 'object' || a === null || b === null) return false;
  if (!isPlain(a) || !isPlain(b) || Array.isArray(a) !== Array.isArray(b)) return false;
  const entries = Object.entries(a);
  const other = new Map(Object.entries(b));
  return (
    entries.length === other.size &&
    entries.every(([key, value]) => other.has(key) && isDeepEqual(value, other.get(key)))
  );
}

/** A date or a map keeps its content out of its keys, so only its identity can be compared. */
const isPlain = (value: object) =>
  Array.isArray(value) || [Object.prototype, null].includes(Object.getPrototypeOf(value));
