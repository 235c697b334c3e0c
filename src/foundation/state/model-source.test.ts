/*
 * Checks that a model source shares fetches, obeys fetch policies and saves into the right model.
 * Every method from `setUp` uses one fetch mock whose promises stay pending until `answer` settles
 * them, so a test decides what arrives and when. A call that fetches reaches the mock
 * synchronously, which is why fetches can be counted before anything is awaited.
 */
import { describe, expect, it, vi } from 'vitest';
import { describeModel } from '../models/model-factory';
import { createModelSource } from './model-source';

function setUp() {
  const contacts = describeModel('contact', { id: '', name: '', email: '' }, { idKey: 'id' });
  const answers: ((value: never) => void)[] = [];
  const fetch = vi.fn(() => new Promise<never>((resolve) => answers.push(resolve)));
  const source = createModelSource(contacts, () => ({
    search: (_query: { text: string }) => ({ type: 'list', fetch }),
    lookUp: (_query: { text: string }) => ({ type: 'list', fetch }),
    load: (call: { id: string; fetchPolicy?: 'cache-first' | 'network-only' }) => ({
      type: 'one',
      fetch,
      ...call,
      isDataFully: (contact) => contact.email !== '',
    }),
    save: (data: { id?: string; name: string }) => ({ type: 'save', fetch, data }),
  }));
  // Settles the oldest fetch that is still open, so answers go out in the order of the calls; with
  // none open it does nothing.
  const answer = (value: unknown) => answers.shift()?.(value as never);
  return { contacts, fetch, source, answer };
}

describe('model source', () => {
  it('shares a running fetch between equal calls of one method', async () => {
    const { fetch, source, answer } = setUp();
    const calls = [source.search({ text: 'a' }), source.search({ text: 'a' }), source.lookUp({ text: 'a' })];
    // The two searches share one fetch; `lookUp` has an equal argument but another describer, so
    // it gets its own.
    expect(fetch).toHaveBeenCalledTimes(2);
    answer([{ id: '1', name: 'Анна' }]);
    answer([{ id: '2', name: 'Борис' }]);
    const [first, second, other] = await Promise.all(calls);
    expect(first?.[0]).toBe(second?.[0]);
    expect(other?.map(({ name }) => name)).toEqual(['Борис']);

    const later = source.search({ text: 'a' });
    expect(fetch).toHaveBeenCalledTimes(3);
    answer([]);
    expect(await later).toEqual([]);
  });

  it.each([
    ['cache-first', 0, 'old'],
    [undefined, 1, 'old'],
    ['network-only', 1, 'new'],
  ] as const)('gives a complete model by the policy %s', async (fetchPolicy, fetches, name) => {
    const { contacts, fetch, source, answer } = setUp();
    const known = contacts.create({ id: '1', name: 'old', email: 'a@b.c' });
    const call = source.load({ id: '1', fetchPolicy });
    // Under `network-only` the call is still pending here, and awaiting it before the answer would
    // hang the test.
    if (fetchPolicy !== 'network-only') expect((await call).name).toBe(name);
    expect(fetch).toHaveBeenCalledTimes(fetches);
    answer({ id: '1', name: 'new' });
    expect(await call).toBe(known);
    if (fetches > 0) await vi.waitFor(() => expect(known.name).toBe('new'));
  });

  it('saves into the registered model or a new one', async () => {
    const { contacts, source, answer } = setUp();
    const known = contacts.create({ id: '1', name: 'old' });
    // The first finds its model through the id in `data`. The second has no id, so its model is
    // made from both sources: the name from `data`, the id '7' from the answer.
    const saves = [source.save({ id: '1', name: 'x' }), source.save({ name: 'Вера' })];
    answer({ name: 'saved' });
    answer({ id: '7' });
    const [updated, created] = await Promise.all(saves);
    expect(updated).toBe(known);
    expect(known.name).toBe('saved');
    expect(contacts.get(7)).toBe(created);
    expect(created?.name).toBe('Вера');
  });
});
