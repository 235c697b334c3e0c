/*
 * Compares what cache reads give with and without the coarse result cache, then checks how finely
 * it renews results and what it keeps. `play` turns a seed into a repeatable run of cache
 * operations and returns all that watchers and reads saw. The reference runs happen while the
 * module loads, because the first `createCache` changes library prototypes that a plain
 * `InMemoryCache` uses too.
 */
import { gql, InMemoryCache } from '@apollo/client/core';
import { expect, it } from 'vitest';
import { createCache } from './create-cache';

const fields = 'uid title recurrenceID calendar { uid color } reminders { interval }';
const Whole = gql(`query ($day: Int) { list(day: $day) { ${fields} } }`);
const Titles = gql('query ($day: Int) { list(day: $day) { uid title } }');
const typePolicies = {
  Query: { fields: { list: { merge: false } } },
  Event: { keyFields: ['uid'], fields: { reminders: { merge: false } } },
  Calendar: { keyFields: ['uid'] },
};

/**
 * Calendars share two uids but draw their colour separately, so writing one event can change the
 * calendar of another. Reminders have no key and are stored inside their event.
 */
function makeEvent(pick: (count: number) => number, uid = pick(6)) {
  return {
    __typename: 'Event',
    uid: `E${uid}`,
    title: `Title ${pick(3)}`,
    recurrenceID: null,
    calendar: { __typename: 'Calendar', uid: `C${pick(2)}`, color: `Colour ${pick(2)}` },
    reminders: Array.from({ length: pick(3) }, () => ({ __typename: 'Reminder', interval: pick(2) })),
  };
}

/** What reads and watchers see over a random run of writes, changes, evictions and optimistic layers. */
function play(seed: number): unknown[] {
  let state = seed;
  const pick = (count: number) => {
    // The product stays below 2^53, so the arithmetic is exact. Seed 1 gives 48271, and `pick(6)`
    // then returns 1. A state of zero would stay zero, hence seeds from 1 up.
    state = (state * 48_271) % 2_147_483_647;
    return state % count;
  };
  const cache = new InMemoryCache({ typePolicies });
  const seen: unknown[] = [];
  const questions = [Whole, Titles].flatMap((query) => [0, 1].map((day) => ({ query, variables: { day } })));
  for (const question of questions) {
    cache.watch({ ...question, optimistic: true, callback: ({ result }) => seen.push(result) });
  }
  const getId = () => `Event:{"uid":"E${pick(6)}"}`;
  const write = () => {
    // The set drops repeated uids: draws of 4, 1, 4 give a list of E4 and E1.
    const list = [...new Set([pick(6), pick(6), pick(6)])].map((uid) => makeEvent(pick, uid));
    cache.writeQuery({ query: Whole, variables: { day: pick(2) }, data: { list } });
  };
  const steps = [
    write,
    write,
    () => cache.modify({ id: getId(), fields: { title: () => `Changed ${pick(3)}` } }),
    () => cache.modify({ id: getId(), fields: { reminders: () => [] } }),
    () => cache.evict({ id: getId(), fieldName: pick(2) ? 'title' : undefined }),
    () => cache.gc(),
    () => cache.recordOptimisticTransaction(write, 'layer'),
    () => cache.removeOptimistic('layer'),
  ];
  for (let step = 0; step < 60; step++) {
    steps[pick(steps.length)]?.();
    // Reads land in the same array as the watchers' results, so their order is compared as well.
    // An incomplete answer is recorded as null.
    seen.push(questions.map((question) => cache.readQuery(question, true)));
  }
  return seen;
}

const seeds = Array.from({ length: 40 }, (_, index) => index + 1);
// The patch cannot be taken off again, and the first cache of ours puts it on.
const unpatched = seeds.map(play);

it('answers exactly as the library does without the patch', () => {
  createCache();
  expect(seeds.map(play)).toEqual(unpatched);
});

it('is at work: a changed event is read anew as a whole, its neighbour not at all', () => {
  const cache = createCache();
  // A constant pick of 1 gives each event one reminder, whose identity is compared below.
  const list = [0, 1].map((uid) => makeEvent(() => 1, uid));
  cache.writeQuery({ query: Whole, data: { list } });
  const read = () => cache.readQuery<{ list: typeof list }>({ query: Whole })?.list ?? [];
  const before = read();
  cache.modify({ id: cache.identify({ ...list[0] }), fields: { title: () => 'Changed' } });
  const after = read();
  expect(after[0]?.title).toBe('Changed');
  expect(after[0]?.reminders[0]).not.toBe(before[0]?.reminders[0]);
  expect(after[1]).toBe(before[1]);
});

it('does not pile up the results of a list that is made anew for each read', () => {
  createCache();
  // The copy is a new array on each read, so a result kept by that array would never be found
  // again.
  const list = { merge: false, read: (stored: unknown[] = []) => [...stored] };
  const cache = new InMemoryCache({ typePolicies: { ...typePolicies, Query: { fields: { list } } } });
  for (let uid = 0; uid < 20; uid++) {
    cache.writeQuery({ query: Whole, data: { list: [makeEvent(() => 0, uid)] } });
    expect(cache.readQuery({ query: Whole })).toMatchObject({ list: [{ uid: `E${uid}` }] });
  }
  // `Object` returns the cache itself, typed loosely enough to reach its private reader.
  expect(Object(cache).storeReader.executeSubSelectedArray.size).toBeLessThan(2);
});
