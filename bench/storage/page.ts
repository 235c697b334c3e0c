/*
 * Runs one round of the storage benchmark inside the browser page. Four adapters give the calendar
 * database (on IndexedDB and on SQL), dexie and idb the same five operations, and the tasks are
 * written against these alone. A task is a list of steps, and the libraries take turns at every
 * step while their times add up. Writing has to come first, since the later tasks read and update
 * what it stored.
 */
import Dexie, { type Table } from 'dexie';
import { deleteDB, type IDBPDatabase, openDB } from 'idb';
import { createDatabase, type DatabaseEngine, type SqlBridge, TableSchema } from '@/storage/db';

interface EventRecord {
  uid: string;
  calendarID: string;
  fromTs: number;
  toTs: number;
  title: string;
  description: string;
  attendees: { email: string; name: string }[];
}

const EVENT_COUNT = 5000;
const CALL_COUNT = 500;
const STEP_SIZE = 20;
const HOUR_MS = 3_600_000;
const WEEK_HOURS = 168;
const SILENT = { debug() {}, info() {}, warn() {}, error() {} };

/**
 * Event number n fills hour n, without gaps or overlaps, so the number of events in any range can
 * be worked out from its hours.
 */
const events: EventRecord[] = Array.from({ length: EVENT_COUNT }, (_, index) => ({
  uid: `event-${index}`,
  calendarID: `calendar-${index % 5}`,
  fromTs: index * HOUR_MS,
  toTs: (index + 1) * HOUR_MS,
  title: `Встреча ${index}`,
  description: 'Обсудить план, разделить задачи и выбрать день для следующей встречи. '.repeat(3),
  attendees: [
    { email: 'anna@korvalo.example', name: 'Анна' },
    { email: `guest-${index}@korvalo.example`, name: 'Гость' },
  ],
}));
/**
 * Every tenth event, from `event-0` to `event-4990`. `EVENT_COUNT` has to be a multiple of
 * `CALL_COUNT`, or the remainder test would pick a different number.
 */
const calledUids = events
  .filter((_, index) => index % (EVENT_COUNT / CALL_COUNT) === 0)
  .map(({ uid }) => uid);
/** Twenty weeks in the middle, as somebody leafs through them. */
const weeks = Array.from({ length: 20 }, (_, index) => ({
  from: (1000 + index * WEEK_HOURS) * HOUR_MS,
  to: (1000 + (index + 1) * WEEK_HOURS - 1) * HOUR_MS,
}));

/** The same work as each library's users would write it. */
interface Library {
  write(records: EventRecord[]): Promise<unknown>;
  readRange(from: number, to: number): Promise<EventRecord[]>;
  read(uid: string): Promise<EventRecord | undefined>;
  update(uid: string, title: string): Promise<unknown>;
  remove(): Promise<unknown>;
}

function openOurs(engine: DatabaseEngine, name: string): Library {
  const bridge: SqlBridge = {
    // Each message of the SQL engine becomes one HTTP request to the server that gave out this
    // page.
    send: async (type, payload) => {
      const response = await fetch('/sql', { method: 'POST', body: JSON.stringify({ type, payload }) });
      return response.json();
    },
  };
  // Both engines get this same description: `uid` is the key, and `fromIdx` is the index that the
  // range reads use.
  const event = TableSchema.describe<EventRecord>()
    .setPrimaryKey('uid')
    .setIndexes({ fromIdx: { keyPath: 'fromTs' } })
    .setDtypes({ uid: 'TEXT', fromTs: 'INTEGER' });
  const database = createDatabase(engine, {
    name,
    namespace: 'bench',
    version: 1,
    schema: { event },
    bridge,
    logger: SILENT,
  });
  const store = database.use('event');
  return {
    write: (records) => store.put(records),
    readRange: (from, to) => store.find({ index: 'fromIdx', range: ({ bound }) => bound(from, to) }),
    read: (uid) => store.get(uid),
    update: (uid, title) => store.update({ keys: [uid], mutate: (record) => ({ ...record, title }) }),
    remove: () => database.delete(),
  };
}

async function openIdb(name: string): Promise<Library> {
  const db: IDBPDatabase = await openDB(name, 1, {
    upgrade: (upgraded) => {
      upgraded.createObjectStore('event', { keyPath: 'uid' }).createIndex('fromIdx', 'fromTs');
    },
  });
  return {
    write: (records) => {
      const transaction = db.transaction('event', 'readwrite');
      // All puts are queued in one transaction without waiting for each other. `done` is awaited
      // along with them, so the write counts as finished only once it is committed.
      return Promise.all([...records.map((record) => transaction.store.put(record)), transaction.done]);
    },
    readRange: (from, to) => db.getAllFromIndex('event', 'fromIdx', IDBKeyRange.bound(from, to)),
    read: (uid) => db.get('event', uid),
    update: async (uid, title) => {
      // Reading and writing share a transaction. Nothing else may be awaited between the two,
      // because an IndexedDB transaction commits by itself once it has no requests left.
      const transaction = db.transaction('event', 'readwrite');
      const record: EventRecord = await transaction.store.get(uid);
      await Promise.all([transaction.store.put({ ...record, title }), transaction.done]);
    },
    remove: () => {
      // Deleting waits until open connections are closed, so this one has to go first.
      db.close();
      return deleteDB(name);
    },
  };
}

function openDexie(name: string): Library {
  const db = new Dexie(name);
  // In dexie's notation the first name is the primary key and the next an index.
  db.version(1).stores({ event: 'uid,fromTs' });
  const table: Table<EventRecord, string> = db.table('event');
  return {
    write: (records) => table.bulkPut(records),
    // The two flags include both ends, as `bound` does in the other adapters; by default dexie
    // leaves out the upper one.
    readRange: (from, to) => table.where('fromTs').between(from, to, true, true).toArray(),
    read: (uid) => table.get(uid),
    update: (uid, title) => table.update(uid, { title }),
    remove: () => db.delete(),
  };
}

type Step = (library: Library, round: number) => Promise<void>;

function forEachUid(work: (library: Library, uid: string, round: number) => Promise<unknown>): Step[] {
  // 500 calls in portions of 20 make 25 steps; the last takes uids 480 to 499. Within a step each
  // call waits for the one before, so single calls are timed and not a batch.
  return Array.from({ length: CALL_COUNT / STEP_SIZE }, (_, step) => async (library, round) => {
    for (const uid of calledUids.slice(step * STEP_SIZE, (step + 1) * STEP_SIZE))
      await work(library, uid, round);
  });
}

/** The steps of each task. */
const tasks: Record<string, Step[]> = {
  write: [
    async (library) => {
      await library.write(events);
    },
  ],
  range: weeks.map(({ from, to }) => async (library) => {
    const found = await library.readRange(from, to);
    // Both bounds are inclusive, so the first week covers hours 1000 to 1167, exactly 168 events.
    // The check also shows that the write before it stored what was asked.
    if (found.length !== WEEK_HOURS) throw new Error(`${found.length} events in a week`);
  }),
  reads: forEachUid((library, uid) => library.read(uid)),
  updates: forEachUid((library, uid, round) => library.update(uid, `round ${round}`)),
};

const openings = {
  ours: (name: string) => openOurs('idb', name),
  dexie: openDexie,
  idb: openIdb,
  sql: (name: string) => openOurs('sql-bridge', name),
};

export type LibraryName = keyof typeof openings;

function shuffle<T>(list: readonly T[]): T[] {
  // Each element draws its rank once, before sorting. A comparator that drew at random would
  // contradict itself and skew the order.
  return list
    .map((element) => ({ element, rank: Math.random() }))
    .sort((first, second) => first.rank - second.rank)
    .map(({ element }) => element);
}

/**
 * Every task with every library, in milliseconds, each on a database of its own. They take turns at each step, in a
 * new order each time, so that whatever slows the machine, or is left over from the one before, slows them all alike.
 */
async function runRound(
  names: LibraryName[],
  round: number,
): Promise<Record<string, Record<string, number>>> {
  const libraries: { name: LibraryName; library: Library }[] = [];
  for (const name of shuffle(names)) {
    // The round is part of the name, so each round writes into a new database instead of replacing
    // earlier records.
    const library = await openings[name](`${name}-${round}`);
    // The first call opens the database.
    await library.read('nobody');
    libraries.push({ name, library });
  }
  const durations: Record<string, Record<string, number>> = {};
  for (const [task, steps] of Object.entries(tasks)) {
    // Starts at zero for each library, as the times of all steps of a task are added up here.
    const ofTask = Object.fromEntries(names.map((name) => [name, 0]));
    for (const step of steps) {
      for (const { name, library } of shuffle(libraries)) {
        const start = performance.now();
        await step(library, round);
        ofTask[name] = (ofTask[name] ?? 0) + performance.now() - start;
      }
    }
    durations[task] = ofTask;
  }
  // Databases go only after the last task, so deleting them is in nobody's time.
  for (const { library } of libraries) await library.remove();
  return durations;
}

declare global {
  interface Window {
    runRound: typeof runRound;
  }
}

// The benchmark's Node side calls the function through `window`, as code passed to `evaluate`
// cannot see this module's names.
window.runRound = runRound;
