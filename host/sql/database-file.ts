import { copyFileSync, existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { join } from 'node:path';
import type { Database } from 'node-sqlite3-wasm';

const FILE_NAME = 'native.sqlite';
const SNAPSHOT_FOLDER = 'snapshots';

export function isRunning(pid: number): boolean {
  try {
    process.kill(pid, 0);
    return true;
  } catch (error) {
    // Alive, but somebody else's.
    return error instanceof Error && 'code' in error && error.code === 'EPERM';
  }
}

/** A killed process leaves its lock behind, and nobody could open the file again. */
function removeStaleLock(lock: string, ownerFile: string): void {
  if (!existsSync(lock)) return;
  const owner = existsSync(ownerFile) ? Number(readFileSync(ownerFile, 'utf8')) : 0;
  if (owner > 0 && owner !== process.pid && isRunning(owner)) {
    throw new Error(`The database is in use by process ${owner}`);
  }
  rmSync(lock, { recursive: true });
}

function openFile(file: string): Database {
  // Node finds no named exports in this package.
  const sqlite: typeof import('node-sqlite3-wasm') = createRequire(import.meta.url)('node-sqlite3-wasm');
  const database = new sqlite.Database(file);
  try {
    // The lock is taken once instead of at every statement, and a commit is one write instead of several.
    // 64 MB of it stay in memory: to read a page again is slow in this build of SQLite.
    database.exec('PRAGMA locking_mode = EXCLUSIVE; PRAGMA journal_mode = WAL; PRAGMA cache_size = -65536;');
    return database;
  } catch (error) {
    database.close();
    throw error;
  }
}

/** Opens the one file of a directory; this process keeps it to itself until it closes it. */
export function openDatabaseFile(directory: string): Database {
  mkdirSync(directory, { recursive: true });
  rmSync(join(directory, SNAPSHOT_FOLDER), { recursive: true, force: true });
  const file = join(directory, FILE_NAME);
  const ownerFile = `${file}.owner`;
  removeStaleLock(`${file}.lock`, ownerFile);
  writeFileSync(ownerFile, String(process.pid));
  return openFile(file);
}

let snapshotCount = 0;

/** What was committed last, whatever a writer is doing meanwhile: its changes count only once it commits. */
export function openSnapshot(directory: string): { database: Database; close: () => void } {
  snapshotCount += 1;
  const folder = join(directory, SNAPSHOT_FOLDER, String(snapshotCount));
  mkdirSync(folder, { recursive: true });
  for (const name of [FILE_NAME, `${FILE_NAME}-wal`]) {
    if (existsSync(join(directory, name))) copyFileSync(join(directory, name), join(folder, name));
  }
  const database = openFile(join(folder, FILE_NAME));
  const close = (): void => {
    database.close();
    rmSync(folder, { recursive: true });
  };
  return { database, close };
}
