import { isArray, isPlainObject } from '@/foundation/guards';

function copyWithoutTypename(value: unknown): unknown {
  if (isArray(value)) return value.map(copyWithoutTypename);
  if (!isPlainObject(value)) return value;
  return Object.fromEntries(
    Object.entries(value)
      .filter(([key]) => key !== '__typename')
      .map(([key, member]) => [key, copyWithoutTypename(member)]),
  );
}

/** What the GraphQL cache gave, as it may be sent back: a deep copy without the type names. */
export function omitTypename<T>(value: T): T {
  // Only a key that callers never declare is missing from the copy.
  return copyWithoutTypename(value) as T;
}
