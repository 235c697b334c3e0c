/*
 * Runs model classes against a mocked address whose answers are held back until a test releases
 * them, so that a test can act while a request is under way. `createServer` records what was sent
 * and hands out the replies in order, and `createClass` makes the class to be tested. Tests start
 * an operation, reply, and only then await it; awaiting first would wait forever.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { request } from '../../request/request';
import { type List, Model } from '.';

interface Sent {
  url?: string;
  method?: string;
  data?: unknown;
}

/** Answers each request when the test says so. */
function createServer() {
  // Both lists grow with each request, but `reply` takes from `answers` only, so `sent` keeps the
  // full count.
  const sent: Sent[] = [];
  const answers: ((answer: object) => void)[] = [];
  request.mock({
    url: /api\/items/,
    contentType: 'application/json',
    response: (config, answer) => {
      // The query of a GET is found in `params`, the body of other requests in `data`.
      const data: unknown = config.data ?? config.params;
      sent.push({
        url: config.url,
        method: config.method,
        data: typeof data === 'string' ? JSON.parse(data) : data,
      });
      // Kept as a function, so the request stays open until `reply` calls it.
      answers.push((envelope) => answer(JSON.stringify(envelope)));
    },
  });
  // The status is part of the JSON envelope, so a 500 here is a failure told within the answer.
  const reply = async (body: unknown, status = 200) => {
    // A request goes out some steps after the call that causes it; without waiting there might be
    // nothing to answer yet.
    await vi.waitFor(() => expect(answers.length).toBeGreaterThan(0));
    answers.shift()?.({ status, body });
  };
  return { sent, reply };
}

/**
 * The nested `owner` lets tests see whether records are merged field by field or replaced.
 */
function createClass(members: object = {}) {
  return Model.extend({
    className: 'Item',
    defaults: { id: null, title: '', owner: { name: '', email: '' } },
    url: '/api/items/:id',
    saveUrl: '/api/items/:id/save',
    ...members,
  });
}

// The mocks sit on the shared `request` and would answer in the next test as well.
afterEach(() => request.mock.clear());

describe('model persistence', () => {
  // The empty id leaves "items//save", which shrinks to one slash. In the last row the slash, "?"
  // and "#" are encoded, so the id stays one segment.
  it.each([
    ['save', { id: 7 }, '/api/items/7/save'],
    ['save', { id: '' }, '/api/items/save'],
    ['find', { id: '../x?a#b' }, '/api/items/..%2Fx%3Fa%23b'],
  ])('addresses %s of %o', (method, data, url) => {
    expect(createClass().url(method, data)).toBe(url);
  });

  it('leaves the scheme of an address alone', () => {
    // The slashes after "https:" stay, the doubled ones after the port shrink, and ":8080" is no
    // placeholder because it has no letters.
    expect(createClass({ url: 'https://host:8080//a/:id/b' }).url('find', {})).toBe('https://host:8080/a/b');
  });

  it('finds a model once and again after it has expired', async () => {
    const { sent, reply } = createServer();
    const Item = createClass();
    const search = Item.findOne(5);
    await reply({ id: '5', title: 'a' });
    const item = await search;
    expect(item.get('title')).toBe('a');
    // Asked with 5 though the server said "5". No reply is prepared, so a second request would
    // hang here.
    expect(await Item.findOne(5)).toBe(item);
    expect(sent).toHaveLength(1);

    // Without `expire` the known model would be returned and "b" never loaded.
    const again = item.expire().fetch();
    await reply({ id: '5', title: 'b' });
    expect(await again).toBe(item);
    expect(item.get('title')).toBe('b');
    const missing = Item.findOne(6);
    await reply(null);
    await expect(missing).rejects.toThrow('MODEL_NOT_FOUND');
  });

  it('picks a model from the whole list where one cannot be asked for', async () => {
    const { reply } = createServer();
    // With neither `url` nor `findOneUrl`, the list address is used and the id is searched for in
    // the answer.
    const search = createClass({ url: '', findUrl: '/api/items' }).findOne(5);
    await reply([{ id: 4 }, { id: '5', title: 'a' }]);
    expect((await search).get('title')).toBe('a');
  });

  it('sends saves one after the other, and what changed meanwhile with the next', async () => {
    const { sent, reply } = createServer();
    const triggers = { update: vi.fn(), add: vi.fn() };
    const item = new (createClass({ triggers, required: ['title'] }))({ id: 1, title: 'a' });
    const first = item.save('title', 'b');
    // Makes sure that "b" is on its way before "c" is set; otherwise one request could carry the
    // later value.
    await vi.waitFor(() => expect(sent).toHaveLength(1));
    const second = item.save({ title: 'c' });
    await reply({ id: 1, title: 'b', owner: { name: 'server' } });
    await first;
    // The answer still says "b", but the newer "c" stays, while the untouched `owner` takes the
    // server's name.
    expect(item.toJSON()).toMatchObject({ title: 'c', owner: { name: 'server' } });
    await reply({ id: 1, title: 'c' });
    await second;
    // Nothing is left to send, so this resolves without a reply and adds neither a request nor a
    // trigger call.
    await item.save();
    expect(sent.map(({ data }) => (data as { title: string }).title)).toEqual(['b', 'c']);
    expect(triggers.update).toHaveBeenCalledTimes(2);
    expect(triggers.add).not.toHaveBeenCalled();
  });

  it('sends a record that has an id already', async () => {
    const { sent, reply } = createServer();
    const save = createClass().save({ id: 1, title: 'a' });
    await reply({ id: 1 });
    // The answer holds only the id, yet the title that was sent no longer counts as changed.
    expect((await save).hasChanged()).toBe(false);
    expect(sent).toMatchObject([{ url: '/api/items/1/save', data: { id: 1, title: 'a' } }]);
  });

  it('fails with the request and keeps every unsaved change', async () => {
    const { sent, reply } = createServer();
    const item = new (createClass())({ id: 1 });
    const save = item.save({ title: 'b', owner: { name: 'b' } });
    await vi.waitFor(() => expect(sent).toHaveLength(1));
    // Set while the request is open, so these changes are collected apart from those being sent.
    item.set({ title: 'c', owner: { email: 'c' } });
    await reply('no', 500);
    await expect(save).rejects.toMatchObject({ status: 500 });
    // The newer title wins, and `owner` keeps the unsent name beside the new email.
    expect(item.changed).toEqual({ title: 'c', owner: { name: 'b', email: 'c' } });
  });

  it('removes a model from the server, its lists and its queue', async () => {
    const { reply } = createServer();
    const Item = createClass();
    const item = Item.create({ id: 1 }) as InstanceType<typeof Item>;
    const removal = item.remove();
    // Queued behind the removal, this save is never sent, which is why one reply is enough.
    const late = item.save({ title: 'b' });
    await reply('');
    await removal;
    await expect(late).rejects.toMatchObject({ message: 'MODEL_REMOVED', model: item });
    expect(Item.get(1)).toBeUndefined();
  });

  it('asks a local store first and the server when that fails', async () => {
    const { sent, reply } = createServer();
    const storage = {
      find: vi.fn(async () => [{ id: 1, title: 'local' }]),
      findOne: vi.fn(),
      save: vi.fn(),
      update: vi.fn(),
      remove: vi.fn(),
    };
    const Item = createClass({ storage });
    const known = Item.create({ id: 1 });
    const list = await Item.find({});
    expect([list.pluck('title'), sent.length]).toEqual([['local'], 0]);
    // The list wrote "local" into the model known before, and loaded values do not count as
    // changes.
    expect(known.hasChanged()).toBe(false);
    // From here the store rejects, which sends the load on to the server.
    storage.find.mockRejectedValue(new Error('empty'));
    const refreshed = list.fetch({ day: 1 }, { reset: true });
    expect(refreshed.list).toBe(list);
    await reply([{ id: 2, title: 'remote' }]);
    await refreshed;
    expect(list.pluck('title')).toEqual(['remote']);
    // What the server answered is written back to the store under the same query.
    expect(storage.save).toHaveBeenCalledWith('find', { day: 1 }, [{ id: 2, title: 'remote' }]);
  });

  it('tells of a failed load and leaves the list as it was', async () => {
    const { reply } = createServer();
    const Item = createClass();
    const list = new Item.List([{ id: 1 }]) as unknown as List;
    const failed = vi.fn();
    list.on('error', failed);
    const load = list.fetch();
    await reply('', 503);
    await expect(load).rejects.toMatchObject({ status: 503 });
    expect(failed).toHaveBeenCalledTimes(1);
    // The failed load neither emptied nor replaced what the list held.
    expect(list.length).toBe(1);
  });

  it('answers tests in place of the server', async () => {
    const Item = createClass();
    // The query names what the save will send: the id and the changed title. A model saved with
    // another title would not fit this entry.
    Item.mock({ save: { query: { id: 3, title: 'x' }, body: { id: 3, title: 'answered' } } });
    const item = new Item({ id: 3 });
    await item.save('title', 'x');
    expect(item.get('title')).toBe('answered');
  });
});
