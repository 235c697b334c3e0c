/*
 * Picks the class for an engine name; both get the same init and answer to the same interface.
 */
import type { Database, DatabaseInit } from './database';
import { IdbDatabase } from './idb/idb-database';
import { SqlBridgeDatabase } from './sql/sql-bridge-database';
import type { Tables } from './table-schema';

export type DatabaseEngine = 'idb' | 'sql-bridge';

/** Nothing is opened yet: the first store call does that. */
export function createDatabase<T extends Tables<T>>(
  engine: DatabaseEngine,
  init: DatabaseInit<T>,
): Database<T> {
  if (engine === 'idb') return new IdbDatabase(init);
  if (engine === 'sql-bridge') return new SqlBridgeDatabase(init);
  // The type rules this out, so only a name that escaped the compiler ends here.
  throw new Error(`Unknown database engine: ${engine}`);
}
