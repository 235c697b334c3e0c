import type { IsEqual, SetResult } from './table-store';

/** What storing the records would change, going by what is stored under their keys. */
export function compareWithStored<R>(
  records: readonly R[],
  stored: readonly (R | undefined)[],
  isEqual: IsEqual<R> = Object.is,
): SetResult<R> {
  const result: SetResult<R> = { added: [], updated: [], previous: [], affectedCount: 0 };
  records.forEach((record, position) => {
    const previous = stored[position];
    if (previous === undefined) {
      result.added.push(record);
    } else if (!isEqual(previous, record)) {
      result.updated.push(record);
      result.previous.push(previous);
    }
  });
  result.affectedCount = result.added.length + result.updated.length;
  return result;
}

/** The new records of those that `mutate` does not leave as they are. */
export function getChangedRecords<R>(
  records: readonly R[],
  mutate: (record: R) => R,
  isEqual: IsEqual<R> = Object.is,
): R[] {
  const changed: R[] = [];
  for (const record of records) {
    const next = mutate(record);
    if (next !== record && !isEqual(record, next)) changed.push(next);
  }
  return changed;
}
