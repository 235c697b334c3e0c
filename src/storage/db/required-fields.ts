import { getByPath } from './member-path';
import { type TableSchema, toPaths } from './table-schema';

const pathsOfSchemas = new WeakMap<TableSchema<object>, readonly string[]>();

/** The members that a record must hold: those of the primary key, then those of the indexes. */
export function getRequiredPaths(schema: TableSchema<object>): readonly string[] {
  let paths = pathsOfSchemas.get(schema);
  if (!paths) {
    const indexPaths = Object.values(schema.indexes ?? {}).flatMap(({ keyPath }) => toPaths(keyPath));
    paths = [...new Set([...toPaths(schema.primaryKey), ...indexPaths])];
    pathsOfSchemas.set(schema, paths);
  }
  return paths;
}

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
