import { memoize } from 'es-toolkit';
import { getByPath } from './member-path';
import { type TableSchema, toPaths } from './table-schema';

/** The members that a record must hold: those of the primary key, then those of the indexes. */
export const getRequiredPaths = memoize((schema: TableSchema<object>): readonly string[] => {
  const indexPaths = Object.values(schema.indexes ?? {}).flatMap(({ keyPath }) => toPaths(keyPath));
  return [...new Set([...toPaths(schema.primaryKey), ...indexPaths])];
});

/** A record without a key member, or with null there, would be lost to every search along that key. */
export function checkRequiredFields(records: readonly object[], schema: TableSchema<object>): void {
  const missing: string[] = [];
  const incomplete: object[] = [];
  for (const path of getRequiredPaths(schema)) {
    for (const record of records) {
      if ((getByPath(record, path) ?? null) !== null) continue;
      missing.push(`"${path}"`);
      incomplete.push(record);
    }
  }
  if (missing.length === 0) return;
  throw new Error(
    `Not found required fields (${missing.join(', ')}) in values: ${JSON.stringify(incomplete)}`,
  );
}

export function checkKeys(keys: readonly unknown[]): void {
  for (const key of keys) {
    if (key === null || key === undefined) throw new TypeError(`Key must be a valid key, got ${key}`);
  }
}
