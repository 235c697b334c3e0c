/*
 * Checks the reading in pieces against a single getAll over the same range, on an index with many
 * equal keys and on the store with unique ones.
 */
import { expect, it } from 'vitest';
import { getAllRecords } from './get-all-records';
import { requestResult } from './request';

/** 900 records; the keys on the index come once, or 300 times each. */
async function openStore(): Promise<IDBObjectStore> {
  const request = indexedDB.open('pieces', 1);
  request.onupgradeneeded = () => {
    const store = request.result.createObjectStore('event', { keyPath: 'uid' });
    store.createIndex('fromIdx', 'from');
    for (let uid = 0; uid < 900; uid += 1) store.put({ uid, from: uid < 300 ? -uid : Math.floor(uid / 300) });
  };
  return (await requestResult(request)).transaction('event').objectStore('event');
}

// The single key shows the repeats: the first 250 records all have key 1, so the next piece asks
// for 500 from that key, gets 300 and skips 250.
it.each<[string, IDBKeyRange | null]>([
  ['everything', null],
  ['from a key on', IDBKeyRange.lowerBound(1)],
  ['up to a key', IDBKeyRange.upperBound(1, true)],
  ['between two', IDBKeyRange.bound(-290, 2, true, false)],
  ['a single key', IDBKeyRange.only(1)],
  ['few', IDBKeyRange.bound(-30, -10)],
])('reads in pieces what one request would answer: %s', async (_name, range) => {
  const store = await openStore();
  const index = store.index('fromIdx');
  expect(await getAllRecords(index, range)).toEqual(await requestResult(index.getAll(range)));
  // Here the ranges apply to uid, so the one from -30 to -10 finds nothing and covers the empty
  // answer.
  expect(await getAllRecords(store, range)).toEqual(await requestResult(store.getAll(range)));
});
