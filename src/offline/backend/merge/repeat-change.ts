import { differenceBy } from 'es-toolkit';

interface ListChange<T> {
  before: readonly T[];
  after: readonly T[];
}

/** What was added to a list, or taken out of it, done to another one. */
export function repeatChange<T>(
  list: readonly T[],
  { before, after }: ListChange<T>,
  getKey: (item: T) => unknown,
): T[] {
  const kept = differenceBy(list, differenceBy(before, after, getKey), getKey);
  return [...kept, ...differenceBy(differenceBy(after, before, getKey), kept, getKey)];
}
