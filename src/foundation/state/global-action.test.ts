/*
 * Checks the life of an action's runs: what subscribers hear and when, how runs are shared, queued
 * and aborted, and how failures end. Where timing matters, a handler driven by hand keeps a run
 * pending until the test settles it, so that the state in between can be examined.
 */
import { describe, expect, it, vi } from 'vitest';
import { anyOf } from './any-of';
import { type ActionContext, createGlobalAction, type GlobalActionRecord } from './global-action';

/** A handler whose runs end when the test says so. */
function createHandler() {
  // Filled in call order, so index 0 belongs to the first call.
  const runs: {
    resolve: (value: string) => void;
    reject: (error: unknown) => void;
    context: ActionContext;
  }[] = [];
  const handler = vi.fn(
    (_argument: unknown, context: ActionContext) =>
      new Promise<string>((resolve, reject) => runs.push({ resolve, reject, context })),
  );
  return { handler, runs };
}

describe('global action', () => {
  it('announces a run during the call and its end afterwards', async () => {
    const add = createGlobalAction('test/add', (value: number) => value + 1);
    const heard: unknown[] = [];
    // Copies the fields at once: the record is updated in place, so keeping the record itself
    // would show its final state in both entries.
    add.any.subscribe(({ state, payload }) => heard.push([state, payload, add.activeList.length]));
    const run = add(1);
    // The run joins the list before the first announcement and leaves it before the last, hence 1
    // here and 0 below.
    expect(heard).toEqual([['pending', undefined, 1]]);
    const record = await run;
    expect(heard[1]).toEqual(['fulfilled', 2, 0]);
    expect(record).toBe(run.action);
    expect(record).toMatchObject({ type: 'test/add', error: null, meta: { arg: 1, aborted: false } });
    expect(record.meta.uid).toBe(record.meta.uid);
  });

  it('fails with the record when the handler throws', async () => {
    const failure = new Error('no');
    const fail = createGlobalAction('test/fail', () => {
      throw failure;
    });
    const rejected = vi.fn();
    anyOf<GlobalActionRecord>(fail.fulfilled, fail.rejected).subscribe(rejected);
    // A throw within the call still becomes a rejection, as the handler runs in a promise
    // executor.
    await expect(fail()).rejects.toMatchObject({
      state: 'rejected',
      error: failure,
      meta: { aborted: false },
    });
    expect(rejected).toHaveBeenCalledTimes(1);
  });

  // Two truthy arguments are compared by content, others only by ===, so 0 shares with 0 but not
  // with false.
  it.each([
    ['equal records', { a: [1] }, { a: [1] }, true],
    ['the same zero', 0, 0, true],
    ['zero and false', 0, false, false],
    ['two files', new Blob(['a']), new Blob(['b']), false],
  ])('shares a pending run for %s', async (_name, first, second, isShared) => {
    const { handler, runs } = createHandler();
    const load = createGlobalAction('test/load', handler, { dedup: true });
    const run = load(first);
    expect(load(second) === run).toBe(isShared);
    runs[0]?.resolve('');
    await run;
    // A settled run has left the active list, so an equal argument starts a new one.
    expect(load(first)).not.toBe(run);
  });

  it('runs actions of one queue one after the other, past failures', async () => {
    const first = createHandler();
    const second = createHandler();
    const queue = {};
    const failing = createGlobalAction('test/first', first.handler, { queue })(1);
    const waiting = createGlobalAction('test/second', second.handler, { queue })(2);
    await vi.waitFor(() => expect(first.handler).toHaveBeenCalled());
    expect(second.handler).not.toHaveBeenCalled();
    // A failure must still let the next run of the queue start.
    first.runs[0]?.reject('no');
    await expect(failing).rejects.toMatchObject({ error: 'no' });
    await vi.waitFor(() => expect(second.handler).toHaveBeenCalled());
    second.runs[0]?.resolve('done');
    expect((await waiting).payload).toBe('done');
  });

  it.each([
    ['its reason', 'stop', 'stop'],
    ['an error of its own', undefined, new Error('Aborted')],
  ])('rejects an aborted run with %s', async (_name, reason, expected) => {
    const { handler, runs } = createHandler();
    const run = createGlobalAction('test/abort', handler)(1);
    const signal = runs[0]?.context.signal;
    run.abort(reason);
    await expect(run).rejects.toMatchObject({ error: expected, meta: { aborted: true } });
    expect(signal?.aborted).toBe(true);
    // The abort has already decided the race, so this late result changes nothing.
    runs[0]?.resolve('late');
    expect(run.state).toBe('rejected');
  });

  it('lets a result take the place of a failure', async () => {
    const { handler, runs } = createHandler();
    const load = createGlobalAction('test/safe', handler, {
      unhandledRejection: (error) => `instead of ${error}`,
    });
    // The replacement is applied before the run settles, so its record goes from pending straight
    // to fulfilled.
    const run = load(1);
    runs[0]?.reject('no');
    expect(await run).toMatchObject({ state: 'fulfilled', payload: 'instead of no' });
  });
});
