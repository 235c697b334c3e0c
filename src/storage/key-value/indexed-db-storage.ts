import type { DBSchema, IDBPDatabase, OpenDBCallbacks } from 'idb';
import { createSingleFlight, withTimeout } from '@/foundation/async';
import { StorageType } from './key-value-storage';
import { DbStorageLogger } from './storage-logger';
import { LoggedTextStorage, type TextStore } from './text-store';

const NAME = 'calendar/key-value';
const VERSION = 1;
const STORE = 'texts';
/**
 * The first screen waits for some of the texts. A browser's database may never open, or never answer while a web view
 * that the system has frozen is in the middle of a change.
 */
const LONGEST_ANSWER_MS = 2000;
/** On a slow phone a large text takes its time. */
const LONGEST_CHANGE_MS = 10_000;

interface TextsSchema extends DBSchema {
  [STORE]: { key: string; value: string };
}

type TextsDatabase = IDBPDatabase<TextsSchema>;

/** Most phones keep their texts with the native app, and never need it. */
const loadLibrary = () => import('idb');

function createStore(db: TextsDatabase): void {
  db.createObjectStore(STORE);
}

/** The first opening tells most of what can be wrong with a device's database, so each step of it is logged. */
async function openWatched(
  callbacks: OpenDBCallbacks<TextsSchema>,
  logger: DbStorageLogger,
): Promise<TextsDatabase> {
  const { openDB } = await loadLibrary();
  const name = NAME;
  const version = VERSION;
  let opening: Promise<TextsDatabase>;
  try {
    opening = openDB(name, version, {
      ...callbacks,
      upgrade: (db, oldVersion, newVersion) => {
        logger.logDBConnection('UPGRADENEEDED', { name, oldVersion, newVersion });
        createStore(db);
      },
      blocked: () => logger.logDBConnectionError('BLOCKED', { name, version }),
    });
  } catch (error) {
    logger.logDBConnectionError('INTERCEPT_ERROR', { name, version, error });
    return openDB(name, version, { ...callbacks, upgrade: createStore });
  }
  try {
    const db = await opening;
    logger.logDBConnection('SUCCESS', { name, version });
    return db;
  } catch (error) {
    logger.logDBConnectionError('ERROR', { name, version, error });
    throw error;
  }
}

function createIndexedDbTextStore(logger: DbStorageLogger): TextStore {
  let isWatched = false;
  // A failure is forgotten, and so is a connection that was lost: the next call opens again.
  const connection = createSingleFlight(async () => {
    const callbacks: OpenDBCallbacks<TextsSchema> = {
      blocking: (_oldVersion, _newVersion, event) => {
        connection.clear();
        if (event.target instanceof IDBDatabase) event.target.close();
      },
      terminated: () => connection.clear(),
    };
    if (isWatched) return (await loadLibrary()).openDB(NAME, VERSION, { ...callbacks, upgrade: createStore });
    isWatched = true;
    return openWatched(callbacks, logger);
  });
  // One that opens late serves the calls after it.
  const ask = async <T>(call: (db: TextsDatabase) => Promise<T>, limitMs: number): Promise<T> => {
    const db = await withTimeout(connection.execute(), LONGEST_ANSWER_MS, { errorMessage: NAME });
    return withTimeout(call(db), limitMs, { errorMessage: NAME });
  };
  return {
    ready: connection.execute().then(() => undefined),
    getItem: async (key) => (await ask((db) => db.get(STORE, key), LONGEST_ANSWER_MS)) ?? null,
    setItem: async (key, value) => {
      await ask((db) => db.put(STORE, value, key), LONGEST_CHANGE_MS);
    },
    removeItem: (key) => ask((db) => db.delete(STORE, key), LONGEST_CHANGE_MS),
  };
}

export class IndexedDbStorage extends LoggedTextStorage {
  constructor() {
    const logger = new DbStorageLogger(StorageType.INDEXED_DB);
    super(StorageType.INDEXED_DB, createIndexedDbTextStore(logger), logger);
  }
}
