/*
 * Checks how a model list and the registry of its class keep order, lookups and events in step.
 * Each test calls setUp for a fresh class, a list of two models and a log of event types, so a
 * missing or misplaced event fails. A set announces its update before it returns; later changes
 * and removals announce theirs from a timer, so some tests wait.
 */
import { describe, expect, it, vi } from 'vitest';
import type { EmitterEvent } from '../events/emitter-event';
import { BaseModel } from '../model';
import { ModelList } from './list';

function setUp(members: object = {}) {
  const Event = BaseModel.extend({
    defaults: { id: null, title: '', day: 0, owner: { name: '' } },
    ...members,
  });
  const list = new Event.List([
    { id: 1, title: 'b', day: 1 },
    { id: 2, title: 'a', day: 1 },
  ]);
  const heard: string[] = [];
  for (const type of ['add', 'remove', 'sort', 'reset', 'change', 'update']) {
    list.on(type, (event: EmitterEvent) => heard.push(event.type));
  }
  return { Event, list, heard };
}

const ids = (list: ModelList<BaseModel>) => list.pluck('id');

describe('model list', () => {
  // In the preset row, 5 is appended at slot 2 and swapped with 1 at slot 0, which gives 5, 2, 1;
  // model 2 already stands in slot 1.
  it.each([
    ['a known record', [{ id: '1', title: 'b' }], {}, [1, 2], []],
    [
      'a new and a changed record',
      [{ id: 3 }, { id: 1, title: 'x' }],
      {},
      [1, 2, 3],
      ['add', 'change', 'update'],
    ],
    [
      'a part of the models alone',
      [{ id: 2 }, { id: 4 }],
      { merge: false },
      [2, 4],
      ['add', 'remove', 'update'],
    ],
    [
      'models in a preset order',
      [{ id: 5 }, { id: 2 }],
      { sort: 'preset' },
      [5, 2, 1],
      ['add', 'sort', 'update'],
    ],
    ['other models', [{ id: 6 }], { reset: true }, [6], ['add', 'reset', 'update']],
    ['a silent addition', [{ id: 7 }], true, [1, 2, 7], []],
  ] as const)('sets %s', (_name, records, options, expectedIds, events) => {
    const { list, heard } = setUp();
    list.set([...records], options);
    expect(ids(list)).toEqual(expectedIds);
    expect(heard).toEqual(events);
  });

  it('says nothing when an empty list is reset to nothing', () => {
    const { Event } = setUp();
    const list = new Event.List();
    const heard = vi.fn();
    list.on('reset update', heard);
    list.reset([]);
    expect(heard).not.toHaveBeenCalled();
  });

  it('makes one update of many changes', async () => {
    const { list, heard } = setUp();
    list.each((model) => (model as BaseModel).set({ day: 2 }));
    list.remove(list[0] as BaseModel);
    // The timer cannot fire before the test yields, so the update is still absent; all three
    // changes share that one timer.
    expect(heard).toEqual(['change', 'change', 'remove']);
    await vi.waitFor(() => expect(heard).toEqual(['change', 'change', 'remove', 'update']));
    expect([list.length, list[0]?.get('id'), list[1]]).toEqual([1, 2, undefined]);
  });

  it('finds models by every key, also one that came later', () => {
    const { Event, list } = setUp({ List: undefined });
    Event.List.addIndex('owner.name', true);
    const model = list.create({ title: 'new', owner: { name: 'Анна' } }) as BaseModel;
    // The id was null at creation and left no key; this change event makes the list enter "9".
    model.set({ id: 9 });
    expect([list.get(9), list.get('9'), list.get(model.cid), list.get({ id: 9 })]).toEqual([
      model,
      model,
      model,
      model,
    ]);
    expect(new Event.List([model]).get('Анна')).toBe(model);
    expect(Event.get(9)).toBe(model);
    expect(Event.getSafe(10)).toBe(list.getSafe(10));
    list.remove(model.set({ id: 11 }));
    // The key "9" outlives the removal but is ignored once the list lacks the model, while getSafe
    // falls back to the registry.
    expect([list.get(9), list.get(11), list.getSafe(11)]).toEqual([undefined, undefined, model]);
    expect(() => Event.List.addIndex('title')).toThrow('todo: Нужно думать');
  });

  it('sorts by attributes in both directions', () => {
    const { list } = setUp();
    list.set([{ id: 3, title: 'c', day: 2 }]);
    // Reverse flips both flags: day ascends and title descends, so b (1) precedes a (2), and 3
    // with day 2 comes last.
    expect(ids(list.sort({ day: true, title: false }, { reverse: true, clone: true }))).toEqual([1, 2, 3]);
    expect(ids(list.sort('title'))).toEqual([2, 1, 3]);
    list.comparator = (first, second) => Number(second.get('id')) - Number(first.get('id'));
    expect(ids(list.set([{ id: 4 }]))).toEqual([4, 3, 2, 1]);
  });

  it('keeps the registry in the order of its list type', async () => {
    const { Event } = setUp({ List: ModelList.extend({ comparator: 'title' }) });
    const list = new Event.List([{ id: 3, title: 'aa' }]);
    expect(list.get(3)).toBe(Event.get(3));
    // The registry sorts new models only when its scheduled update runs: a, aa, b gives 2, 3, 1.
    await vi.waitFor(() => expect(ids(Event.all)).toEqual([2, 3, 1]));
    expect(ids(new Event.List([{ id: 1 }, { id: 2 }], false))).toEqual([2, 1]);
  });

  it('derives lists that follow their models once somebody listens', () => {
    const { list } = setUp();
    const found = list.where({ title: 'a' });
    const heard = vi.fn();
    found.on('change', heard);
    // The filter is not run again, so the model stays in the derived list although its title no
    // longer matches.
    (found.first() as BaseModel).set({ title: 'c' });
    expect(heard).toHaveBeenCalledTimes(1);
    expect(found.get(2)).toBe(list[1]);
    // Days 1 and 1 sum to 2 and average 1; an empty list divides 0 by 0.
    expect([
      list.sum('day'),
      list.avg('day'),
      new (list.constructor as new () => ModelList)().avg('day'),
    ]).toEqual([2, 1, Number.NaN]);
  });
});
