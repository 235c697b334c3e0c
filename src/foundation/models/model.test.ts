/*
 * Exercises models from the outside: classes made with `extend`, kinds made with `describeModel`,
 * and list properties made with `ModelArrayRef`. The first group builds a separate class in each
 * test, so nothing registered there reaches another test. The nested and factory groups share
 * their kinds, and with them the registries, so an id used in one test still finds its model in
 * the next unless it was disposed of. Events are gathered by listeners attached before the change
 * under test.
 */
import { describe, expect, it, vi } from 'vitest';
import type { EmitterEvent } from './events/emitter-event';
import { BaseModel } from './model';
import { describeModel, type ModelRecord, ref } from './model-factory';
import { ModelArrayRef } from './model-ref';

const defaults = {
  title: '',
  count: 5,
  tags: ['a'],
  start: new Date(1),
  owner: { name: '', email: 'a@b.c' },
};

/**
 * Later members win, so a test can replace `defaults` or any setting. Each call gives a class with
 * a registry of its own.
 */
function createClass(members: object = {}) {
  return BaseModel.extend({ className: 'Event', defaults, ...members });
}

/** The events of a model in their order, with the changed paths of the last one. */
function listen(model: BaseModel, types: string) {
  // Returned while still empty and filled by the listeners afterwards, so it has to be read after
  // the change.
  const heard: string[] = [];
  for (const type of types.split(' ')) model.on(type, () => heard.push(type));
  return heard;
}

describe('model', () => {
  it('reads its shape off the defaults', () => {
    // The scheme follows from the class settings, which lie on the prototype, so no model is
    // needed to read it.
    expect(createClass().prototype).toMatchObject({
      scheme: { title: 'string', tags: 'array', start: 'date', owner: 'set', 'owner.name': 'string' },
    });
  });

  it('merges a record and announces the paths, the last one first', () => {
    const model = new (createClass())({ title: 'Meeting' });
    const heard = listen(model, 'change change:owner change:owner.name change:title');
    const changes = new Map();
    model.set({ owner: { name: 'Анна' } }, { changes });
    expect(model.get('owner')).toEqual({ name: 'Анна', email: 'a@b.c' });
    // A parent path is recorded before the path inside it; the events run through the same map
    // backwards and end with the plain `change`.
    expect([...changes.keys()]).toEqual(['owner', 'owner.name']);
    expect(heard).toEqual(['change:owner.name', 'change:owner', 'change']);
    expect(model.previous('owner.name')).toBe('');
    // Only the given part counts as unsaved: the merged owner has an email too, but it is absent
    // here.
    expect(model.changed).toEqual({ owner: { name: 'Анна' } });
  });

  it.each([
    ['the text of the same number', { count: '5' }, false],
    ['an equal list', { tags: ['a'] }, false],
    ['a longer list', { tags: ['a', 'b'] }, true],
    ['a record in place of a list', { tags: {} }, true],
    ['a new date of the same time', { start: new Date(1) }, true],
    ['null', { title: null }, true],
  ])('takes %s for a change: %s', (_name, record, isChange) => {
    const model = new (createClass())();
    const heard = listen(model, 'change');
    model.set(record);
    // The counter and the event go together: a `set` that finds no difference raises neither.
    expect([model.__alt__, heard.length]).toEqual(isChange ? [1, 1] : [0, 0]);
  });

  it('compares records that contain themselves', () => {
    // Two circles built separately share no object, so the comparison has to walk into them and
    // still come to an end.
    const createCircle = () => {
      const circle: Record<string, unknown> = { name: 'a' };
      circle.self = circle;
      return circle;
    };
    const model = new (createClass())({ title: createCircle() });
    model.set({ title: createCircle() });
    expect(model.__alt__).toBe(0);
  });

  it('tells saved from unsaved changes', () => {
    // The id matters: without one, `hasChanged()` is true even when nothing was changed.
    const model = new (createClass())({ id: 1 });
    const heard = listen(model, 'change');
    model.set({ title: 'a' }, { clean: true, silent: true });
    expect([model.hasChanged(), model.__alt__, heard.length]).toEqual([false, 1, 0]);
    // The count goes from 5 to 7 with '2' and to 8 with the default step; 'x' parses to no number
    // and leaves 8.
    model.set('title', 'b', true).increment('count', '2').increment('count').increment('count', 'x');
    expect(model.hasChanged('title')).toBe('b');
    expect(model.get('count')).toBe(8);
  });

  it('keeps newer revisions', () => {
    const model = new (createClass())({ title: 'seven' }, { rev: 7 });
    model.set({ title: 'five' }, { rev: 5 });
    expect(model.get('title')).toBe('seven');
    model.set({ title: 'eight' }, { rev: 8 });
    expect([model.get('title'), model.revs.get('title')]).toEqual(['eight', 8]);
  });

  it('fills required paths, shortens aliases and checks values', () => {
    const Event = createClass({
      required: ['owner.email'],
      shortcuts: { name: 'title' },
      // The validator gets the key as the record spells it, here the alias `name` and not `title`.
      valueValidator: (value: unknown, key: string) => (key === 'name' ? String(value).trim() : value),
    });
    const model = new Event({ owner: { email: 'x' } });
    const record = { name: ' Meeting ', owner: { name: 'b' } };
    model.set(record, { sync: true });
    expect([model.get('name'), model.get('owner.email')]).toEqual(['Meeting', 'a@b.c']);
    expect(record.owner).toEqual({ name: 'b' });
  });

  it('refuses a property whose name the class uses', () => {
    // The member `title` lands on the prototype, where the property for the default `title` would
    // collide with it. The check runs within `extend`, before any model exists.
    expect(() => createClass({ getters: true, title: 'mine' })).toThrow(
      'Unable to create a getter `title`, this key is already in use',
    );
  });

  it('survives a listener that fails in the middle of a change', () => {
    const model = new (createClass())();
    const failure = new Error('no');
    model.one('change', () => {
      throw failure;
    });
    expect(() => model.set('title', 'a')).toThrow(failure);
    // The failed announcement must leave no state behind: the next `set` is announced once, as
    // usual.
    const heard = listen(model, 'change');
    model.set('title', 'b');
    expect(heard).toEqual(['change']);
  });

  it('lets an override reach the method it replaces', () => {
    const Event = createClass({
      get(this: BaseModel, path: string): unknown {
        const { parent } = Event.prototype.get as unknown as { parent: BaseModel['get'] };
        return `<${parent.call(this, path)}>`;
      },
    });
    expect(new Event({ title: 'a' }).get('title')).toBe('<a>');
  });

  it('ends once, and for its lists too', () => {
    const Event = createClass();
    const model = Event.create({ id: 1 });
    const ended = vi.fn();
    model.on('destroy', ended);
    model.destroy().destroy();
    expect(ended).toHaveBeenCalledTimes(1);
    // The registry hears of `destroy` before `off` empties the model's lists; in the other order
    // it would keep an ended model.
    expect(Event.get(1)).toBeUndefined();
  });
});

describe('nested models', () => {
  const people = describeModel('person', { id: '', name: '' }, { idKey: 'id' });
  const events = describeModel('event', { title: '', owner: ref.model(people), guests: ref.array(people) });

  it('takes nested values into registered models and reads through them', () => {
    const anna = people.create({ id: '1', name: 'Анна' });
    const event = events.create({
      title: 'a',
      owner: { id: '1' } as never,
      guests: [{ id: '2', name: 'Борис' }] as never,
    });
    // The id alone leads to the registered person, whose name is then readable through the event.
    expect(event.owner).toBe(anna);
    expect([event.get('owner.name'), event.get('guests.0.name')]).toEqual(['Анна', 'Борис']);
    expect(event.toJSON()).toEqual({
      title: 'a',
      owner: { id: '1', name: 'Анна' },
      guests: [{ id: '2', name: 'Борис' }],
    });
    // Events without an owner must not share the default one, or a change to one would show in the
    // other.
    expect(events.create().owner).not.toBe(events.create().owner);
  });

  it('announces what changes below it, in one go during a set', () => {
    const event = events.create({ title: 'a' });
    const heard: string[][] = [];
    event.on('change', ({ changes }: EmitterEvent) =>
      heard.push([...(changes as Map<string, unknown>).keys()]),
    );
    event.set({ title: 'b', owner: { name: 'Вера' } });
    people.update(event.owner, () => ({ name: 'Глеб' }));
    // During the `set` the owner's report is held back and merged, which gives one event with
    // three paths. The later update comes from outside a `set` and is relayed at once.
    expect(heard).toEqual([
      ['title', 'owner', 'owner.name'],
      ['owner', 'owner.name'],
    ]);
  });

  it('stays in its lists when a nested model ends', () => {
    const event = events.create({ title: 'a' });
    event.owner.destroy();
    // A relayed event keeps its type, so the end of the owner must not be taken for the end of the
    // event.
    expect(events.get(event.cid)).toBe(event);
  });
});

describe('model factory', () => {
  const contacts = describeModel('contact', { email: '', name: 'nobody' }, { idKey: 'email' });

  it('makes one model of records with one id', () => {
    const [anna, again, nameless, other] = contacts.map([
      { email: 'a@b.c', name: 'Анна' },
      { email: 'a@b.c', name: 'Аня' },
      {},
      { email: '' },
    ]);
    // The second record updates the first model. An absent and an empty email both give a null id,
    // so the last two records stay separate models.
    expect(again).toBe(anna);
    expect({ ...anna }).toEqual({ email: 'a@b.c', name: 'Аня' });
    expect(other).not.toBe(nameless);
    expect([contacts.has('a@b.c'), contacts.has({ email: 'x' })]).toEqual([true, false]);
    contacts.dispose(contacts.create({ email: 'a@b.c' }));
    expect(contacts.has('a@b.c')).toBe(false);
  });

  it('keeps the models of a list that is written back', () => {
    const event: { guests?: ModelRecord<{ email: string }>[] } = {};
    const guests = new ModelArrayRef(contacts).create([{ email: 'r@b.c' }]);
    Object.defineProperty(event, 'guests', guests);
    const read = event.guests;
    // Reading gives the live array, so the setter receives the very array it fills; emptying it
    // first would lose the guests.
    event.guests = read;
    expect(event.guests?.map(({ email }) => email)).toEqual(['r@b.c']);
  });

  it('tells which paths a silent update changed', () => {
    const contact = contacts.create({ email: 'x@b.c' });
    expect(contacts.legacySyncSet(contact, { name: 'x' }, true)).toEqual(['name']);
    // A model given as its own update returns early with no paths.
    expect(contacts.legacySyncSet(contact, contact, true)).toEqual([]);
  });
});
