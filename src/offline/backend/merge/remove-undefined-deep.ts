import { isPlainObject } from '@/foundation/guards';

function clean(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(clean).filter((item) => item !== undefined);
  if (!isPlainObject(value) || value instanceof Date) return value;
  return Object.fromEntries(
    Object.entries(value)
      .map(([key, member]) => [key, clean(member)] as const)
      .filter(([, member]) => member !== undefined),
  );
}

/** A copy without the members, and list items, that hold nothing; null is a value and stays. */
export function removeUndefinedDeep<T>(value: T): T {
  return clean(value) as T;
}
