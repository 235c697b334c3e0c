/*
 * Compares ways of writing the same 5000 events into IndexedDB, by plain transactions and through
 * Dexie. It puts go on window: go builds the variants, drops two of them, empties every database
 * before each round, times each variant left once per round and answers three times for each name.
 * variants also sets clearAll, so it has to run first.
 */
import Dexie from 'dexie';
const HOUR_MS = 3_600_000;
/**
 * Event 7 belongs to calendar-2 and lasts from hour 7 to hour 8 after the epoch; no two share a
 * uid or a start.
 */
const events = Array.from({ length: 5000 }, (_, index) => ({
  uid: `event-${index}`, calendarID: `calendar-${index % 5}`, fromTs: index * HOUR_MS, toTs: (index + 1) * HOUR_MS, title: `Встреча ${index}`,
  description: 'Обсудить план, разделить задачи и выбрать день для следующей встречи. '.repeat(3),
  attendees: [{ email: 'anna@korvalo.example', name: 'Анна' }, { email: `guest-${index}@korvalo.example`, name: 'Гость' }],
}));
const open = (name: string) => new Promise<IDBDatabase>((resolve) => { const r = indexedDB.open(name, 1); r.onupgradeneeded = () => r.result.createObjectStore('event', { keyPath: 'uid' }).createIndex('fromIdx', 'fromTs'); r.onsuccess = () => resolve(r.result); });
type Fn = () => Promise<void>;
const clear = (db: IDBDatabase) => new Promise<void>((resolve) => { const t = db.transaction('event', 'readwrite'); t.objectStore('event').clear(); t.oncomplete = () => resolve(); });
let clearAll: Fn;
async function variants(): Promise<Record<string, Fn>> {
  const a = await open('a'), b = await open('b'), c = await open('c'), d = await open('d');
  const dx = new Dexie('dx'); dx.version(1).stores({ event: 'uid,fromTs' });
  clearAll = async () => { for (const x of [a, b, c, d]) await clear(x); await dx.table('event').clear(); };
  // The handlers may be set after commit: the transaction's events come in a later task, so none
  // is missed.
  const end = (t: IDBTransaction) => new Promise<void>((resolve, reject) => { t.oncomplete = () => resolve(); t.onabort = () => reject(t.error); });
  return {
    early: async () => { const t = a.transaction('event', 'readwrite'); const s = t.objectStore('event'); for (const e of events) s.put(e); t.commit(); await end(t); },
    nocommit0: async () => { const t = b.transaction('event', 'readwrite'); const s = t.objectStore('event'); for (const e of events) s.put(e); await end(t); },
    late: async () => { const t = c.transaction('event', 'readwrite'); const s = t.objectStore('event'); let r!: IDBRequest; for (const e of events) r = s.put(e); r.onsuccess = () => t.commit(); await end(t); },
    relaxed: async () => { const t = d.transaction('event', 'readwrite', { durability: 'relaxed' }); const s = t.objectStore('event'); for (const e of events) s.put(e); t.commit(); await end(t); },
    // Keeps every request and its handler; preventDefault stops a failed put from aborting the
    // transaction. Requests finish in order, so at the last one's success all results can be read.
    refs: async () => { const t = b.transaction('event', 'readwrite'); const s = t.objectStore('event'); const reqs: IDBRequest[] = []; const onerror = (e: Event) => e.preventDefault(); for (const e of events) { const r = s.put(e); r.onerror = onerror; reqs.push(r); } reqs.at(-1)!.onsuccess = () => { reqs.map((r) => r.result); t.commit(); }; await end(t); },
    dexie: async () => { await dx.table('event').bulkPut(events); },
  };
}
Object.assign(window, { go: async (rounds: number) => {
  const v = await variants(); delete v.nocommit0; delete v.late; const times: Record<string, number[]> = {};
  // Random sort keys give each round its own order, so that no variant is tied to one place in it.
  for (let i = 0; i < rounds; i += 1) { await clearAll(); for (const [name, f] of Object.entries(v).map((x) => [Math.random(), x] as const).sort((x, y) => x[0] - y[0]).map((x) => x[1])) {
    const s = performance.now(); await f(); (times[name] ??= []).push(performance.now() - s);
  } }
  // The sort comes first and works in place. With 15 rounds: the median at index 7, then the
  // fastest and the third fastest.
  return Object.fromEntries(Object.entries(times).map(([n, t]) => [n, [t.sort((x, y) => x - y)[Math.floor(rounds / 2)]!, t[0]!, t[2]!]]));
} });
