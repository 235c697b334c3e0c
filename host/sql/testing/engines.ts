import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import {
  createDatabase,
  type Database,
  type DatabaseEngine,
  type DatabaseInit,
  type DatabaseLogger,
  type SqlBridge,
  type Tables,
} from '@/storage/db';
import { createSqlHandler } from '../create-sql-handler';

const silentLogger: DatabaseLogger = { debug() {}, info() {}, warn() {}, error() {} };

/** A native database of its own in an empty directory, with a record of every message it got. */
export function openNativeDatabase() {
  const directory = mkdtempSync(join(tmpdir(), 'calendar-sql-'));
  const handler = createSqlHandler({ directory });
  const messages: { type: string; payload: object }[] = [];
  const bridge: SqlBridge = {
    send: (type, payload) => {
      messages.push({ type, payload });
      return handler.handle(type, payload);
    },
  };
  const close = (): void => {
    handler.close();
    rmSync(directory, { recursive: true });
  };
  return { bridge, directory, messages, close };
}

let databaseCount = 0;

/** An empty database on either engine, under a name of its own unless one is given. */
export function createTestDatabase<T extends Tables<T>>(
  engine: DatabaseEngine,
  schema: DatabaseInit<T>['schema'],
  init: Partial<DatabaseInit<T>> = {},
): Database<T> {
  databaseCount += 1;
  return createDatabase(engine, {
    name: `test-${databaseCount}`,
    namespace: 'calendar',
    version: 1,
    schema,
    logger: silentLogger,
    ...init,
  });
}
