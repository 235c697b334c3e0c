/** The first occurrence of each item stays, in order. */
export function uniqueArray<T>(list: readonly T[]): T[] {
  return [...new Set(list)];
}
