/*
 * Holds two storage engines, IndexedDB and SQLite behind a bridge, to one contract: the same calls
 * on the same records must give the same results. Most tests open a store, fill it with four
 * records and compare what comes back by uid. The tests after that look at the messages sent to
 * SQLite, and the last table pins down where the two engines differ. One native database serves
 * the whole run and records its messages, so tests that count them empty that list first.
 */
import { afterAll, describe, expect, it } from 'vitest';
import {
  type Database,
  type DatabaseEngine,
  DatabaseError,
  inTransaction,
  type QueryOptions,
  type SearchPattern,
  TableSchema,
  type TableStore,
  type UpdateOptions,
} from '@/storage/db';
import { createTestDatabase, openNativeDatabase } from './testing/engines';

interface EventRecord {
  uid: string;
  kind: string;
  fromTs: number;
  title?: string | null;
  isPrivate?: boolean;
  emails?: string[];
  people?: { email: string }[];
  place?: { city?: string; room?: string | null };
  flags?: Record<string, unknown>;
}

/**
 * The compound index compares kind first and fromTs only among equal kinds. Members without a
 * declared type, such as title or place.city, are still searched by their path.
 */
const eventSchema = TableSchema.describe<EventRecord>()
  .setPrimaryKey('uid')
  .setIndexes({ fromIdx: { keyPath: 'fromTs' }, kindFromIdx: { keyPath: ['kind', 'fromTs'] } })
  .setDtypes({ uid: 'TEXT', kind: 'TEXT', fromTs: 'INTEGER' });

const lunch: EventRecord = {
  uid: 'lunch',
  kind: 'no',
  fromTs: 100,
  title: 'Обед',
  emails: ['a@x', 'b@x'],
  place: { city: 'Омск' },
};
/**
 * Shares fromTs 200 with call, so one index key can stand for two records. Its title holds both
 * wildcards of LIKE as plain characters.
 */
const review: EventRecord = {
  uid: 'review',
  kind: 'master',
  fromTs: 200,
  title: 'ВСТРЕЧА 50%_',
  people: [{ email: 'c@x' }],
  flags: { hot: true },
};
/**
 * Carries the values that are easily lost or confused with absent ones: false, an empty list and a
 * nested null. The quotes in the title would end an SQL text early.
 */
const call: EventRecord = {
  uid: 'call',
  kind: 'no',
  fromTs: 200,
  title: "O'Brien's call",
  isPrivate: false,
  emails: [],
  place: { room: null },
};
const untitled: EventRecord = { uid: 'untitled', kind: 'no', fromTs: 300, title: null };
/**
 * Neither sorted by uid nor in reverse, so a result in key order cannot be mere insertion order.
 */
const all = [lunch, review, call, untitled];
/**
 * More words than the 1000 levels that SQLite allows an expression by default, which one long
 * chain of OR would exceed.
 */
const pastedPage = Array.from({ length: 1200 }, (_, index) => `word${index}`).join(' ');

/**
 * Opened once for the file and closed after the last test, because the tests share its bridge.
 */
const native = openNativeDatabase();
afterAll(() => native.close());

/**
 * Sorted, for comparisons in which order does not matter. Tests of order read the uids directly
 * instead. The sort works on the new array from map and leaves the records given alone.
 */
function uids(records: readonly EventRecord[]): string[] {
  return records.map(({ uid }) => uid).sort();
}

describe.each<DatabaseEngine>(['idb', 'sql-bridge'])('a store on %s', (engine) => {
  async function openStore(records: readonly EventRecord[] = all): Promise<TableStore<EventRecord>> {
    const store = createTestDatabase(engine, { event: eventSchema }, { bridge: native.bridge }).use('event');
    await store.put(records);
    return store;
  }

  it('gives back what was stored, whole', async () => {
    const store = await openStore();
    // A null title or room has to come back as null: toEqual lets an undefined member pass for an
    // absent one, but not for null.
    for (const record of all) expect(await store.get(record.uid)).toEqual(record);
    expect(await store.get('nobody')).toBeUndefined();
  });

  // NORM_LIKE looks for any of its words, so "обед и встреча" finds lunch and review, while common
  // words alone find nothing. Signs count literally: as a wildcard, "%_" would match any title
  // that is not empty. A path pasted unescaped into SQL would let OR 1=1 find every record. With
  // "not", records that lack the member are found too: review, call and untitled have no
  // place.city. An empty AND holds for all four, but an empty list of available values for none.
  it.each<[string, SearchPattern, EventRecord[]]>([
    ['a word in any letter case', { type: 'NORM_LIKE', path: 'title', like: 'встреча' }, [review]],
    ['a word with a blank after it', { type: 'NORM_LIKE', path: 'title', like: 'встреча ' }, [review]],
    ['one of several words', { type: 'NORM_LIKE', path: 'title', like: 'обед и встреча' }, [lunch, review]],
    ['common words alone', { type: 'NORM_LIKE', path: 'title', like: ' и на ' }, []],
    ['a word as it is written', { type: 'LIKE', path: 'title', like: 'Обед' }, [lunch]],
    ['signs of the pattern language', { type: 'LIKE', path: 'title', like: '%_' }, [review]],
    ['a single wildcard', { type: 'NORM_LIKE', path: 'title', like: '_' }, [review]],
    ['a quote', { type: 'LIKE', path: 'title', like: "n's" }, [call]],
    ['a text that holds a NUL', { type: 'LIKE', path: 'title', like: 'x\0y' }, []],
    ['a pasted page', { type: 'NORM_LIKE', path: 'title', like: `${pastedPage} обед` }, [lunch]],
    ['a text with blanks', { type: 'FULL_LIKE', path: 'title', like: "'s call" }, [call]],
    ['a nested member', { type: 'FULL_LIKE', path: 'place.city', like: 'мск' }, [lunch]],
    ['a listed value', { type: 'VALUE_IN', path: 'kind', available: ['master', 'x'] }, [review]],
    [
      'no listed value',
      { type: 'VALUE_IN', path: 'place.city', available: ['Омск'], not: true },
      [review, call, untitled],
    ],
    ['null or a value', { type: 'VALUE_IN', path: 'title', available: [null, 'Обед'] }, [lunch, untitled]],
    [
      'neither null nor a value',
      { type: 'VALUE_IN', path: 'title', available: [null, 'Обед'], not: true },
      [review, call],
    ],
    ['nothing available', { type: 'VALUE_IN', path: 'kind', available: [] }, []],
    ['a flag', { type: 'VALUE_IN', path: 'flags.hot', available: [true, 'true'] }, [review]],
    ['a path with quotes in it', { type: 'VALUE_IN', path: `flags.x' OR 1=1 --"`, available: [1] }, []],
    ['a list element', { type: 'ARRAY_INCLUDES', path: 'emails', value: 'b@x' }, [lunch]],
    [
      'no list element',
      { type: 'ARRAY_INCLUDES', path: 'emails', value: 'b@x', not: true },
      [review, call, untitled],
    ],
    [
      "an element's member",
      { type: 'ARRAY_INCLUDES', path: 'people', itemPath: 'email', value: 'c@x' },
      [review],
    ],
    ['a greater number', { type: 'COMPARE', path: 'fromTs', operator: '>', value: 200 }, [untitled]],
    ['an absent member', { type: 'COMPARE', path: 'place.floor', operator: '<', value: 9 }, []],
    ['an empty group', { type: 'OR', patterns: [{ type: 'AND', patterns: [] }] }, all],
    [
      'an empty group beside another condition',
      {
        type: 'OR',
        patterns: [
          { type: 'AND', patterns: [] },
          { type: 'LIKE', path: 'title', like: 'Обед' },
        ],
      },
      all,
    ],
  ])('searches for %s', async (_name, pattern, expected) => {
    const store = await openStore();
    expect(uids(await store.find({ search: { type: 'AND', patterns: [pattern] } }))).toEqual(uids(expected));
  });

  // Without an index, asc means the order of uid. Given keys keep their own order and unknown ones
  // are skipped, so untitled, nobody, call gives untitled, call. An open lower bound at 200 leaves
  // out review and call. A limit of 0 means no records, not no limit. The window counts records
  // that passed the filter: kind "no" leaves call, lunch and untitled, and offset 1 with limit 1
  // gives lunch.
  it.each<[string, QueryOptions<EventRecord>, string[]]>([
    ['everything', { orderBy: 'asc' }, ['call', 'lunch', 'review', 'untitled']],
    ['keys, in their order', { keys: ['untitled', 'nobody', 'call'] }, ['untitled', 'call']],
    ['no keys', { keys: [] }, []],
    ['keys of an index', { index: 'fromIdx', keys: [300, 100] }, ['untitled', 'lunch']],
    [
      'compound keys',
      {
        index: 'kindFromIdx',
        keys: [
          { kind: 'no', fromTs: 200 },
          { kind: 'no', fromTs: 100 },
        ],
      },
      ['call', 'lunch'],
    ],
    ['a lower bound', { index: 'fromIdx', range: ({ lowerBound }) => lowerBound(200, true) }, ['untitled']],
    ['an upper bound', { index: 'fromIdx', range: ({ upperBound }) => upperBound(100) }, ['lunch']],
    [
      'a bound without end',
      { index: 'fromIdx', range: ({ bound }) => bound(300, Number.POSITIVE_INFINITY) },
      ['untitled'],
    ],
    ['one value', { index: 'fromIdx', range: ({ only }) => only({ fromTs: 300 }) }, ['untitled']],
    [
      'a compound range with an open end',
      {
        index: 'kindFromIdx',
        // The last two arguments open the lower and the upper end. From 100 up to but without 300,
        // kind "no" gives lunch and call; untitled sits exactly on the open end.
        range: ({ bound }) => bound({ kind: 'no', fromTs: 100 }, { kind: 'no', fromTs: 300 }, false, true),
      },
      ['lunch', 'call'],
    ],
    ['primary keys from a range', { range: () => ['lunch', 'review'] }, ['lunch', 'review']],
    ['the latest', { index: 'fromIdx', orderBy: 'desc', limit: 1 }, ['untitled']],
    ['an offset', { index: 'fromIdx', orderBy: 'asc', offset: 3 }, ['untitled']],
    ['no records', { limit: 0 }, []],
    ['a filter', { orderBy: 'asc', filter: ({ fromTs }) => fromTs === 200 }, ['call', 'review']],
    [
      'a filter with a window',
      { orderBy: 'asc', filter: ({ kind }) => kind === 'no', offset: 1, limit: 1 },
      ['lunch'],
    ],
    [
      'a filter and a search',
      {
        // The filter alone keeps review and call, the search alone drops review; only call passes
        // both.
        filter: ({ fromTs }) => fromTs === 200,
        search: { type: 'AND', patterns: [{ type: 'VALUE_IN', path: 'kind', available: ['no'] }] },
      },
      ['call'],
    ],
  ])('finds %s', async (_name, query, expected) => {
    const store = await openStore();
    // Small pages, so that a query which reads page by page needs several for four records.
    // Standing before the spread, the size gives way to one that a case brings.
    const found = await store.find({ paginationPageSize: 2, ...query });
    expect(found.map(({ uid }) => uid)).toEqual(expected);
  });

  it('finds every text up to the last character there is', async () => {
    // The party sign is the hard one. IndexedDB compares UTF-16 units, where its first half, D83C,
    // lies below FFFF. SQLite compares UTF-8 bytes by default, where its F0 lies above the EF that
    // begins U+FFFF, so a plain upper bound would lose it.
    const kinds = ['я', '\uff21', '🎉'];
    const store = await openStore(kinds.map((kind, fromTs) => ({ uid: kind, kind, fromTs })));
    const found = await store.find({
      index: 'kindFromIdx',
      range: ({ bound }) => bound({ kind: '', fromTs: 0 }, { kind: '\uffff', fromTs: 9 }),
    });
    expect(uids(found)).toEqual([...kinds].sort());
  });

  it('reports the changes that it stores', async () => {
    const store = await openStore();
    const moved = { ...lunch, fromTs: 150 };
    const fresh = { uid: 'fresh', kind: 'no', fromTs: 1 };
    // Compares fromTs alone, so review counts as unchanged and is missing from the report: one
    // added and one updated make an affectedCount of 2.
    const isEqual = (stored: EventRecord, given: EventRecord) => stored.fromTs === given.fromTs;
    expect(await store.set([fresh, moved, review], { isEqual })).toEqual({
      added: [fresh],
      updated: [moved],
      previous: [lunch],
      affectedCount: 2,
    });
    expect(await store.find({ keys: ['fresh', 'lunch'] })).toMatchObject([fresh, moved]);
  });

  it.each<[string, UpdateOptions<EventRecord>, string[]]>([
    [
      'by a function',
      {
        index: 'fromIdx',
        keys: [200],
        // Key 200 hands over review and call. Review comes back as it was, so it is not reported.
        mutate: (event) => (event.kind === 'no' ? { ...event, title: 'new' } : event),
      },
      ['call'],
    ],
    [
      'by a function over pages',
      {
        // Matches three records at one to a page. Changing a record must not make the paging skip
        // the next or report one twice.
        filter: ({ fromTs }) => fromTs > 100,
        paginationPageSize: 1,
        mutate: (event) => ({ ...event, title: 'new' }),
      },
      ['call', 'review', 'untitled'],
    ],
    ['by replacements', { keys: ['lunch'], replacements: { title: 'new' } }, ['lunch']],
    [
      'by replacements over a range',
      { index: 'fromIdx', range: ({ only }) => only(200), replacements: { title: 'new' } },
      ['call', 'review'],
    ],
    [
      'by replacements over pages',
      { filter: ({ kind }) => kind === 'no', paginationPageSize: 1, replacements: { title: 'new' } },
      ['call', 'lunch', 'untitled'],
    ],
    ['by nothing', { keys: ['lunch'] }, []],
    ['no keys', { keys: [], replacements: { title: 'new' } }, []],
  ])('updates %s', async (_name, query, expected) => {
    const store = await openStore();
    const changed = await store.update(query);
    expect(uids(changed)).toEqual(expected);
    const search = { type: 'AND', patterns: [{ type: 'LIKE', path: 'title', like: 'new' }] } as const;
    // None of the four titles contains "new", so this search finds exactly what was changed in the
    // store, and the returned list is checked against it.
    expect(uids(await store.find({ search }))).toEqual(expected);
  });

  it('merges replacements into nested records and replaces lists', async () => {
    const store = await openStore();
    const [changed] = await store.update({
      keys: ['lunch'],
      replacements: { place: { room: '7' }, emails: ['z@x'], fromTs: 7 },
    });
    // The place keeps its city and gains a room, but the list is replaced: merging it would have
    // kept a@x and b@x.
    expect(changed).toEqual({ ...lunch, place: { city: 'Омск', room: '7' }, emails: ['z@x'], fromTs: 7 });
    // What update returns must be what was stored, not just a merge made for the caller.
    expect(await store.get('lunch')).toEqual(changed);
  });

  it.each<[string, QueryOptions<EventRecord>, string[]]>([
    ['by keys', { keys: ['lunch', 'nobody', 'call'] }, ['call', 'lunch']],
    ['by keys of an index', { index: 'fromIdx', keys: [200] }, ['call', 'review']],
    ['in a range', { index: 'fromIdx', range: ({ upperBound }) => upperBound(200, true) }, ['lunch']],
    ['the oldest', { index: 'fromIdx', orderBy: 'asc', limit: 1 }, ['lunch']],
    [
      'with a filter',
      { filter: ({ kind }) => kind === 'no', paginationPageSize: 2 },
      ['call', 'lunch', 'untitled'],
    ],
  ])('deletes %s', async (_name, query, expected) => {
    const store = await openStore();
    expect(uids(await store.delete(query))).toEqual(expected);
    // Stays sorted, as filter keeps the order that uids gave it.
    const left = uids(all).filter((uid) => !expected.includes(uid));
    expect(uids(await store.find())).toEqual(left);

    // Puts back what delete took, so that purge meets the same records and must leave the same
    // ones behind.
    await store.put(all);
    await store.purge(query);
    expect(uids(await store.find())).toEqual(left);
  });

  it('stores nothing of a call that fails', async () => {
    const store = await openStore([lunch]);
    const incomplete: object = { uid: 'x', kind: 'no', fromTs: null };
    // The uid of call is free and that of lunch is taken. One refused record takes the whole list
    // with it, so call must not stay.
    await expect(store.add([call, lunch])).rejects.toThrow(DatabaseError);
    await expect(store.put([call, incomplete as EventRecord])).rejects.toThrow(
      `Not found required fields ("fromTs") in values: [{"uid":"x","kind":"no","fromTs":null}]`,
    );
    await expect(
      store.update({
        mutate: () => {
          throw new Error('mutate failed');
        },
      }),
    ).rejects.toThrow('mutate failed');
    // Covers the three failures above at once: a taken key, a record without a required field and
    // a function that throws.
    expect(await store.find()).toEqual([lunch]);
  });

  // A range made from bounds needs an index, while a range function that returns a list of primary
  // keys does without, as among the queries above. Each case gets a filled store, so the refusal
  // comes from the query itself.
  it.each<[string, (store: TableStore<EventRecord>) => Promise<unknown>, string]>([
    [
      'a key that is none',
      (store) => store.find({ keys: [Object(null), null as unknown as string] }),
      'Key must be a valid key, got null',
    ],
    [
      'a range without an index',
      (store) => store.find({ range: ({ lowerBound }) => lowerBound(1) }),
      'cannot use key range without index',
    ],
    [
      'a range that ends before it begins',
      (store) => store.find({ index: 'fromIdx', range: ({ bound }) => bound(2, 1) }),
      'The lower key is greater than the upper key',
    ],
    [
      'an unknown pattern',
      (store) =>
        store.find({
          search: { type: 'AND', patterns: [{ type: 'NEAR', path: 'a' } as unknown as SearchPattern] },
        }),
      'unknown search pattern - {"type":"NEAR","path":"a"}',
    ],
  ])('refuses %s', async (_name, call_, message) => {
    await expect(call_(await openStore())).rejects.toThrow(message);
  });

  it('keeps the changes of a transaction together', async () => {
    const store = await openStore([lunch, review]);
    const kept = await store.startTransaction('readwrite', 'manual');
    // Sent together on purpose: calls that share a transaction need not wait for one another.
    await Promise.all([
      store.put([call], { transaction: kept }),
      store.purge({ keys: ['lunch'], transaction: kept }),
    ]);
    await kept.commit();
    expect(uids(await store.find())).toEqual(['call', 'review']);

    const dropped = await store.startTransaction('readwrite', 'manual');
    await store.purge({ keys: ['call'], transaction: dropped });
    // Brings call back, so the store is again as the first transaction left it.
    await dropped.rollback();
    expect(uids(await store.find())).toEqual(['call', 'review']);

    const failed = await store.startTransaction('readwrite', 'manual');
    await store.purge({ keys: ['call'], transaction: failed });
    // The key of review is taken. From here on the transaction is lost: the next put is refused
    // although nothing is wrong with its record.
    await expect(store.add([review], { transaction: failed })).rejects.toThrow(DatabaseError);
    await expect(store.put([lunch], { transaction: failed })).rejects.toThrow(DatabaseError);
    // Whoever went on after the failure must not take the purge for stored.
    await expect(failed.commit()).rejects.toThrow();
    // The purge had succeeded before the failure, yet call is still there: it went with the rest
    // of the transaction.
    expect(uids(await store.find())).toEqual(['call', 'review']);

    const reading = await store.startTransaction('readonly');
    // The mode was fixed when the transaction began, and a write does not raise it.
    await expect(store.put([lunch], { transaction: reading })).rejects.toThrow(
      'Transaction mode mismatch: expected "readwrite", got "readonly"',
    );
  });

  it('keeps nobody waiting after a transaction that failed before it began', async () => {
    const store = await openStore([lunch]);
    const incomplete: object = { uid: 'x' };
    // The put is refused for its missing fields while the purge beside it is already asked for, so
    // the failure can meet a transaction that is still beginning.
    const changing = inTransaction(store, 'readwrite', (transaction) =>
      Promise.all([
        store.put([incomplete as EventRecord], { transaction }),
        store.purge({ keys: ['lunch'], transaction }),
      ]),
    );
    await expect(changing).rejects.toThrow('Not found required fields');
    // Would be kept waiting if the failed transaction had stayed open, since there is one writer
    // at a time.
    await store.put([call]);
    // Lunch is still there, so the purge was not stored on its own.
    expect(uids(await store.find())).toEqual(['call', 'lunch']);
  });

  it('begins with empty tables when the version changes, and leaves those of a newer one alone', async () => {
    const changes: unknown[] = [];
    // Each call makes a new database object for the same name, so what a later one finds must come
    // from the engine's storage.
    const open = (version: number, tables: string[]): Database<Record<string, EventRecord>> =>
      createTestDatabase(engine, Object.fromEntries(tables.map((table) => [table, eventSchema])), {
        name: `versions-${engine}`,
        version,
        bridge: native.bridge,
        onSchemaChanged: (change) => changes.push(change),
      });

    await open(2, ['event', 'old']).use('event').put(all);
    // The same version keeps its records, even though the table "old" is no longer asked for.
    expect(await open(2, ['event']).use('event').count()).toBe(all.length);
    expect(await open(3, ['event', 'calendar']).use('event').count()).toBe(0);
    await open(3, ['event', 'calendar']).use('calendar').put(all);
    // Version 1 gets empty tables of its own instead of those of version 3. Both are opened again
    // below: the older holds its one record and the newer still all four.
    const older = open(1, ['event', 'calendar']).use('calendar');
    expect(await older.count()).toBe(0);
    await older.put([lunch]);
    expect(await open(1, ['event', 'calendar']).use('calendar').count()).toBe(1);
    expect(await open(3, ['event', 'calendar']).use('calendar').count()).toBe(all.length);
    // Seven openings, three reports: opening a version whose tables are there already reports
    // nothing. toMatchObject also compares the length of the list, so a fourth report would fail.
    expect(changes).toMatchObject([
      { newVersion: 2, action: 'upgraded' },
      { oldVersion: 2, newVersion: 3, action: 'upgraded' },
      { newVersion: 1, action: 'downgraded' },
    ]);
  });

  it('loses nothing when two open the same database together', async () => {
    const open = () =>
      createTestDatabase(
        engine,
        { event: eventSchema },
        { name: `together-${engine}`, bridge: native.bridge },
      );
    const [page, worker] = [open().use('event'), open().use('event')];
    // Two first writes at once, so both sides may find the database without tables. Whoever
    // prepares it second must not wipe what the other has just stored.
    await Promise.all([page.put([lunch]), worker.put([review])]);
    expect(uids(await page.find())).toEqual(['lunch', 'review']);
  });

  it('can be used again after it was deleted', async () => {
    const database = createTestDatabase(engine, { event: eventSchema }, { bridge: native.bridge });
    await database.use('event').put(all);
    await database.delete();
    // The same object is used again: the count has to find a table, empty, where delete had
    // removed everything.
    expect(await database.use('event').count()).toBe(0);
  });

  it('hands failures to their handler, which may do without the result', async () => {
    const errors: DatabaseError[] = [];
    const database = createTestDatabase(
      engine,
      { event: eventSchema },
      { bridge: native.bridge, onDatabaseError: (error) => errors.push(error) },
    );
    await database.use('event').add([lunch]);
    // With a handler given, the failed call resolves to undefined; without one it rejects, as in
    // the tests above.
    expect(await database.use('event').add([lunch])).toBeUndefined();
    // A failure is reported once, however many layers it passes on its way out.
    expect(errors).toHaveLength(1);
    expect(errors[0]?.message).toContain(database.logName);
  });
});

it('changes SQLite in one transaction, however slowly the settings are read', async () => {
  // setTimeout passes its third argument on, so the promise resolves to an empty object after 5
  // ms.
  const readSlowly = () => new Promise<object>((resolve) => setTimeout(resolve, 5, {}));
  const schema = { event: eventSchema.setSysSettings(readSlowly) };
  const store = createTestDatabase('sql-bridge', schema, { bridge: native.bridge }).use('event');
  await store.put([lunch]);
  // Emptied in place after the first put, so the messages that opened the database do not count.
  native.messages.length = 0;
  await store.set([{ ...lunch, title: 'new' }, call]);
  // One SELECT reads what is stored under both keys and one statement writes both records.
  // Settings that arrive late must neither split this into two transactions nor add a message.
  expect(native.messages.map(({ type }) => type)).toEqual([
    'DB::BeginTransaction',
    'DB::ExecuteSelectQuery',
    'DB::ExecuteQuery',
    'DB::CommitTransaction',
  ]);
});

it('sends a single message for what one statement can do, and keeps no writer waiting', async () => {
  const store = createTestDatabase('sql-bridge', { event: eventSchema }, { bridge: native.bridge }).use(
    'event',
  );
  await store.put([lunch]);
  native.messages.length = 0;
  // Three calls but two messages: an empty list of keys can be answered without asking SQLite.
  await Promise.all([store.find(), store.count(), store.find({ keys: [] })]);
  await store.put([call, review]);
  await store.purge({ keys: ['call'] });
  await store.clear();
  const modes = ['readonly', 'readonly', 'readwrite', 'readwrite', 'readwrite'];
  // Five entries and no more, so a separate begin or commit would fail here. The mode matters as
  // well: the native side lets a readonly query read a snapshot while somebody writes, and a
  // readwrite one has to queue.
  expect(native.messages).toMatchObject(modes.map((mode) => ({ payload: { mode } })));
});

it('opens a database that it knows with two messages', async () => {
  const init = { name: 'known', bridge: native.bridge };
  await createTestDatabase('sql-bridge', { event: eventSchema }, init).open();
  native.messages.length = 0;
  // As the next page does, which remembers nothing.
  const bridge = { send: native.bridge.send };
  // The new bridge object sends through the same function, so its messages land in the same list,
  // but nothing kept for the first object applies to it.
  await createTestDatabase('sql-bridge', { event: eventSchema }, { ...init, bridge }).open();
  expect(native.messages).toHaveLength(2);
});

describe('what the engines do each in their own way', () => {
  // After the name and the call come the results on IndexedDB and on SQLite. Without an index, idb
  // counts all four records whatever the search or the keys say, and it returns both keys despite
  // a limit of 1. SQLite's LIKE ignores the case of ASCII letters, so "CALL" finds call there.
  // Code meant for both engines must not rely on either column.
  it.each<[string, (store: TableStore<EventRecord>) => Promise<unknown>, unknown, unknown]>([
    [
      'counts without an index',
      (store) =>
        store.count({ search: { type: 'AND', patterns: [{ type: 'LIKE', path: 'title', like: 'Обед' }] } }),
      4,
      1,
    ],
    ['counts keys', (store) => store.count({ keys: ['lunch'] }), 4, 1],
    [
      'reads the key of a record',
      async (store) => (await store.get({ uid: 'lunch' }))?.uid,
      'lunch',
      undefined,
    ],
    ['limits keys', async (store) => (await store.find({ keys: ['lunch', 'call'], limit: 1 })).length, 2, 1],
    [
      'folds ASCII letters in LIKE',
      async (store) =>
        (
          await store.find({
            search: { type: 'AND', patterns: [{ type: 'LIKE', path: 'title', like: 'CALL' }] },
          })
        ).length,
      0,
      1,
    ],
    [
      'clears a member by a null replacement',
      async (store) => (await store.update({ keys: ['lunch'], replacements: { title: null } }))[0]?.title,
      null,
      undefined,
    ],
    [
      'reports an unchanged record',
      async (store) => (await store.update({ keys: ['lunch'], replacements: { title: 'Обед' } })).length,
      1,
      0,
    ],
  ])('%s', async (_name, ask, onIdb, onSql) => {
    for (const [engine, expected] of [
      ['idb', onIdb],
      ['sql-bridge', onSql],
    ] as const) {
      const store = createTestDatabase(engine, { event: eventSchema }, { bridge: native.bridge }).use(
        'event',
      );
      // Each engine starts from the full set, because some of the calls change records.
      await store.put(all);
      expect(await ask(store)).toEqual(expected);
    }
  });
});
