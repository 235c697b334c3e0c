/*
 * Runs the address-book service, the request handler and the suggest search together on a real
 * `idb` database, without mocking the layers in between. Before each test a new database is filled
 * with the same five contacts, so the expected ids follow from the table of people below. The last
 * two tests look at how contacts are written: whole or not at all, and in small parts.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { createDatabase } from '@/storage/db';
import { AddressBookRequestHandler } from './address-book-request-handler';
import { type AddressBookTables, getAddressBookSchema } from './address-book-schema';
import { AddressBookService } from './address-book-service';
import { AddressBookSuggestSearch } from './address-book-suggest-search';
import type { Contact } from './contact';

const ignore = () => undefined;
const logger = { debug: ignore, info: ignore, warn: ignore, error: ignore };

/**
 * The address follows from the id, which the by-address case relies on. `members` is spread last,
 * so it can replace a default, such as the emails of `silent`.
 */
function person(id: string, first: string, last: string, members: Partial<Contact> = {}): Contact {
  const display_name = `${first} ${last}`;
  return { id, emails: [`${id}@korvalo.example`], display_name, name: { first, last }, ...members };
}

const mine = { flags: { personal: true } };
const contacts: Contact[] = [
  person('doe', 'J.', 'Doe', { priority: 5 }),
  person('ivanov', 'Иван', 'Иванов', { ...mine, priority: 1 }),
  person('petrova', 'Анна', 'Петрова', { ...mine, priority: 9, labels: ['friends'] }),
  person('silent', 'Без', 'Почты', { emails: [] }),
  person('anders', 'Anna', 'Anders'),
];

/**
 * Gives every test a database name of its own, so that no records carry over from the test before.
 */
let opened = 0;
let service: AddressBookService;
let handler: AddressBookRequestHandler;

beforeEach(async () => {
  opened += 1;
  const db = createDatabase<AddressBookTables>('idb', {
    name: `contacts-${opened}`,
    version: 1,
    schema: getAddressBookSchema(),
    logger,
  });
  service = new AddressBookService({ db, logger });
  handler = new AddressBookRequestHandler(service);
  await service.setContacts(contacts);
});

const ids = (answer: { contacts: Contact[] }) => answer.contacts.map(({ id }) => id);

// The full order by name is petrova, ivanov, anders, doe: personal contacts first, then the common
// ones. By priority, doe with 5 still comes after ivanov with 1 for the same reason. `silent` has
// no address and turns up only when asked for by id or by the missing mailbox. Queries without a
// limit get 1.
it.each([
  ['own contacts first, by name', { limit: '3' }, ['petrova', 'ivanov', 'anders']],
  ['by priority', { limit: '9', sort: '{"field":"priority"}' }, ['petrova', 'ivanov', 'doe', 'anders']],
  ['the rest after one of them', { limit: '9', offset_id: '"ivanov"' }, ['anders', 'doe']],
  ['nothing after somebody unknown', { limit: '9', offset_id: '"gone"' }, []],
  ['by ids, whatever the limit', { by_id: '["silent","gone"]', limit: '0' }, ['silent']],
  ['by addresses', { by_email: '["doe@korvalo.example"]' }, ['doe']],
  ['in the other alphabet', { filter: '{"search":"ivanov"}', limit: '9' }, ['ivanov']],
  ['by label', { filter: '{"labels":["friends"]}', limit: '9' }, ['petrova']],
  ['without a mailbox', { filter: '{"flags":{"has_mailbox":false}}', limit: '9' }, ['silent']],
  ['one when the limit cannot be read', { limit: 'many' }, ['petrova']],
])('finds %s', async (_name, query, expected) => {
  expect(ids(await handler.get(handler.parseParams(query)))).toEqual(expected);
});

// Four of the five contacts have an address. A limit of 4 is therefore filled and names `doe` as
// the offset, while a limit of 5 is not and leaves it empty. The 5 in the address-book block is
// the stored total, not a count of what was found.
it('tells of a next page only while there may be one', async () => {
  await service.setStats({ payload: { total: 5 }, updated_at: 1 });
  const full = await handler.get({ limit: 4, fields: ['nick'] });
  expect(full).toMatchObject({ addressbook: { total: 5 }, pagination: { total: 4, offset_id: 'doe' } });
  // `name` is stored but was not asked for, so it stays out; `nick` was asked for, but this
  // contact has none.
  expect(full.contacts[3]).toEqual({
    id: 'doe',
    emails: ['doe@korvalo.example'],
    display_name: 'J. Doe',
    priority: 5,
  });
  expect((await handler.get({ limit: 5 })).pagination).toEqual({ total: 4, offset_id: '' });
  expect(Object.keys(await handler.get({ simple: true }))).toEqual(['contacts']);
});

// Suggestions are read without the personal-first order of `getContacts`, so `anders` can come
// before `petrova`, who is a personal contact.
it.each([
  ['j. doe', 3, ['doe']],
  ['anna', 3, ['anders', 'petrova']],
  ['anna', 1, ['anders']],
  ['', 2, ['anders', 'doe']],
])('suggests for "%s"', async (text, limit, expected) => {
  const answer = await new AddressBookSuggestSearch(service).get(text, limit);
  expect(ids(answer)).toEqual(expected);
  expect(answer.total).toBe(expected.length);
});

it('keeps the old contacts when the new ones cannot be stored', async () => {
  // The second record repeats the primary key, so adding it fails after the table has already been
  // cleared in the same transaction. The rollback must bring back all five contacts.
  const twice = person('twice', 'A', 'B');
  await expect(service.setContacts([twice, twice])).rejects.toThrow();
  expect(await service.getContacts()).toHaveLength(contacts.length);
});

it('stores a large address book bit by bit, so that the page goes on', async () => {
  // Taken before the spy is set, so that the mock can call the real method and not itself.
  const { add } = IDBObjectStore.prototype;
  let [inThisTask, atMost] = [0, 0];
  vi.spyOn(IDBObjectStore.prototype, 'add').mockImplementation(function (this: IDBObjectStore, record) {
    // The first record of a task schedules the reset, which runs in a later task; until then the
    // records add up.
    if (inThisTask === 0) {
      setImmediate(() => {
        inThisTask = 0;
      });
    }
    inThisTask += 1;
    atMost = Math.max(atMost, inThisTask);
    return add.call(this, record);
  });
  await service.setContacts(Array.from({ length: 1500 }, (_, index) => person(String(index), 'A', 'B')));
  vi.restoreAllMocks();
  // The service writes parts of 200, so even two parts in one task stay below 500, while writing
  // all 1500 at once would not.
  expect(atMost).toBeLessThan(500);
  expect(await service.getContacts()).toHaveLength(1500);
});
