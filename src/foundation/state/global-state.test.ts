/*
 * Exercises the store and its selectors: which updates count as changes, how nested sets are
 * ordered, where endless chains stop and what failures leave behind. Most store tests share a
 * setup with one listener attached, whose calls tell a real change from an update that alters
 * nothing.
 */
import { describe, expect, it, vi } from 'vitest';
import { createGlobalState, type StateUpdater } from './global-state';
import { createGlobalStateSelector } from './global-state-selector';

interface ViewState {
  mode: 'agenda' | 'week';
  count: number;
  uids: string[];
  range: { from: number; to: number };
  owner: { name: string } | null;
  /**
   * Shares its name with an operation of the store. Its default of undefined makes it an own field
   * of the record; without one, updates to it would be dropped.
   */
  get?: string;
}

function setUp() {
  const state = createGlobalState<ViewState>('test', {
    mode: 'agenda',
    count: 5,
    uids: ['a'],
    range: { from: 1, to: 2 },
    owner: null,
    get: undefined,
  });
  const listener = vi.fn();
  state.subscribe(listener);
  return { state, listener };
}

describe('global state', () => {
  it.each<[string, StateUpdater<ViewState>, number, Partial<ViewState>]>([
    ['nothing', () => undefined, 0, {}],
    ['an equal list', () => ({ uids: ['a'] }), 0, {}],
    ['the text of the same number', () => ({ count: '5' as never }), 0, {}],
    [
      'the same list changed in place',
      ({ uids }) => {
        // The updater gets the list that the store itself holds, so the returned one shows no
        // difference: nobody is notified, yet the record has the new item.
        uids.push('b');
        return { uids };
      },
      0,
      { uids: ['a', 'b'] },
    ],
    ['a copy with one new field', (state) => ({ ...state, mode: 'week' }), 1, { mode: 'week' }],
    ['a part of a record', () => ({ range: { to: 3 } }), 1, { range: { from: 1, to: 3 } }],
    ['a record in place of null', () => ({ owner: { name: 'Анна' } }), 1, { owner: { name: 'Анна' } }],
    [
      'no field that it does not have',
      () => {
        // Going through a variable avoids the compiler's check for excess fields in a literal; at
        // run time the store drops "source", which its record lacks.
        const payload = { mode: 'week' as const, source: 'menu' };
        return payload;
      },
      1,
      { mode: 'week' },
    ],
    ['a field with the name of an operation', () => ({ get: 'x' }), 1, { get: 'x' }],
  ])('takes %s', (_name, updater, notifications, expected) => {
    const { state, listener } = setUp();
    // Keeps the old top-level values, since the record is changed in place. The copy is shallow,
    // so its range is still the record's own object, as the last check needs.
    const before = { ...state.get() };
    state.set(updater);
    expect(listener).toHaveBeenCalledTimes(notifications);
    expect({ ...state.get() }).toEqual({ ...before, ...expected });
    // A record with fields of its own is merged into the same object.
    expect(state.get().range).toBe(before.range);
  });

  it('leaves its defaults as they are, so that they can be set again', () => {
    const defaults = { range: { from: 1, to: 2 }, uids: ['a'] };
    const state = createGlobalState('defaults', defaults);
    state.set(({ uids }) => {
      // Changes the store's own copy, so the defaults still hold only "a" and can restore it.
      uids.push('b');
      return { range: { to: 3 } };
    });
    state.set(() => defaults);
    expect(state.get()).toEqual({ range: { from: 1, to: 2 }, uids: ['a'] });
  });

  it('runs updaters that were requested meanwhile after all subscribers have heard', () => {
    const { state } = setUp();
    const heard: string[] = [];
    state.subscribe(({ count }) => {
      heard.push(`first ${count}`);
      // Requested while 7 is still being announced, so the second subscriber hears 7 before this
      // updater makes it 8.
      if (count < 8) state.set((current) => ({ count: current.count + 1 }));
    });
    state.subscribe(({ count }) => heard.push(`second ${count}`));
    const { set } = state;
    set(() => ({ count: 7 }));
    expect(heard).toEqual(['first 7', 'second 7', 'first 8', 'second 8']);
  });

  it('cuts an endless chain and works on afterwards', () => {
    const consoleError = vi.spyOn(console, 'error').mockImplementation(() => {});
    const { state } = setUp();
    const add = () => state.set(({ count }) => ({ count: count + 1 }));
    const subscriptions = [state.subscribe(add)];
    state.set(() => ({ count: 0 }));
    // The set to 0 has depth 0 and each follower adds 1, so the pass at depth 100 leaves 100 and
    // ends the chain.
    expect(state.get().count).toBe(100);
    expect(consoleError).toHaveBeenCalledExactlyOnceWith('Infinite loop detected');
    // Two of them ask for twice as many sets with every pass.
    subscriptions.push(state.subscribe(() => add()));
    state.set(() => ({ count: 0 }));
    // The newest followers run first, so one branch reaches depth 100 after 100 additions, and
    // those still waiting are dropped.
    expect(state.get().count).toBe(100);
    for (const unsubscribe of subscriptions) unsubscribe();
    state.set(() => ({ count: -1 }));
    expect(state.get().count).toBe(-1);
  });

  it('survives failing updaters and subscribers', () => {
    const consoleError = vi.spyOn(console, 'error').mockImplementation(() => {});
    const { state, listener } = setUp();
    const failure = new Error('no');
    state.subscribe(() => {
      throw failure;
    });
    const last = vi.fn();
    state.subscribe(last);
    expect(() =>
      state.set(() => {
        // Requested before the throw, this set still runs; the caller gets the error once all
        // passes are done.
        state.set(() => ({ mode: 'week' }));
        throw failure;
      }),
    ).toThrow(failure);
    expect(state.get().mode).toBe('week');
    expect(listener).toHaveBeenCalledTimes(1);
    expect(last).toHaveBeenCalledTimes(1);
    expect(consoleError).toHaveBeenCalledWith(failure);
  });

  it('refuses defaults that are no record', () => {
    expect(() => createGlobalState('list', [1] as never)).toThrow(
      'describeModel "globalState/list" incorrect, schema must be object',
    );
  });
});

describe('selector', () => {
  it.each<[string, (state: Readonly<ViewState>) => unknown, boolean]>([
    ['a record with the same content', ({ mode }) => ({ mode, day: new Date(1) }), true],
    ['a record with other content', ({ count }) => ({ count }), false],
    ['a new list', ({ uids }) => uids.slice(), false],
  ])('keeps its result for %s: %s', (_name, projection, isKept) => {
    const { state } = setUp();
    const select = createGlobalStateSelector(state, projection);
    const before = select();
    // Count goes from 5 to 6, which alters only the projection that reads it; the sliced list is
    // replaced despite equal items.
    state.set(({ count }) => ({ count: count + 1 }));
    expect(select() === before).toBe(isKept);
  });
});
