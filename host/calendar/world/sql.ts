/*
 * Writes text as SQL literals and runs single statements through the handler, turning an error in
 * its answer into a thrown one.
 */
import type { SqlHandler, SqlRow } from '../../sql';

/**
 * O'Neil becomes 'O''Neil'.
 */
export function quote(text: string): string {
  return `'${text.replace(/'/g, "''")}'`;
}

/** Runs one statement by itself. */
export async function runSql(handler: SqlHandler, query: string): Promise<SqlRow[]> {
  const { data = [], error } = await handler.handle('DB::ExecuteQueryNoTransaction', {
    mode: 'readwrite',
    query,
  });
  if (error) throw new Error(`${error.text} (${error.code})`);
  return data;
}
