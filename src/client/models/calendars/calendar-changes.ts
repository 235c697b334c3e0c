import isEqual from 'fast-deep-equal';

/** The fields of the old record that the new one has another value for, with that value. */
export function diffObjects<T extends object>(before: T, after: T): Partial<T> {
  const changes: Partial<T> = {};
  for (const key in before) {
    if (!isEqual(before[key], after[key])) changes[key] = after[key];
  }
  return changes;
}

/** Null is a value. */
export function hasDefinedValues(record: object): boolean {
  return Object.values(record).some((value) => value !== undefined);
}
