interface UpsertOptions<T> {
  array: readonly T[];
  newItem: T;
  isEqual?: (item: T, newItem: T) => boolean;
  /** Where the item goes when the list has none like it. */
  appendStrategy?: 'push' | 'unshift';
}

/** The list with the item in place of each equal one, or added when there is none. */
export function upsertArrayItem<T>({
  array,
  newItem,
  isEqual = Object.is,
  appendStrategy = 'push',
}: UpsertOptions<T>): T[] {
  if (array.some((item) => isEqual(item, newItem))) {
    return array.map((item) => (isEqual(item, newItem) ? newItem : item));
  }
  return appendStrategy === 'push' ? [...array, newItem] : [newItem, ...array];
}
