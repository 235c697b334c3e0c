/*
 * Exercises both ends of the messaging between a page and its worker within one thread. `connect`
 * replaces the global functions a worker uses and joins them to a page's port through two event
 * targets. The first group checks that replies and errors find their way back; the second checks
 * when a guarded call goes to the worker and when the page does the work itself. Timers are faked,
 * so waits of 30 or 60 seconds take no real time.
 */
import { deserialize, serialize } from 'node:v8';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { noop } from '@/foundation/functions';
import { answerWorkerCanTalkCheck, createClientListener } from './client-listener';
import { createClientSender } from './client-sender';
import { createWorkerSender } from './send-to-worker';
import { createSwBoxSender } from './sw-box-messages';
import { createSwHealthChecker } from './sw-health-checker';
import { withSwHealthCheck } from './with-sw-health-check';
import { withUrlSearchParams } from './with-url-search-params';
import { createWorkerHealthChecker } from './worker-health-checker';
import { createWorkerListener } from './worker-listener';
import { createWorkerPort } from './worker-port';

/** This thread plays both ends: its globals are the worker's. */
function connect() {
  // The worker hears what arrives at `inside`, the page what arrives at `outside`.
  const [inside, outside] = [new EventTarget(), new EventTarget()];
  const state = { isSilent: false };
  const postTo = (target: EventTarget) => (message: unknown) => {
    // Copies the message as a real channel would, and throws at once on a function, which one case
    // below relies on.
    const data = deserialize(serialize(message));
    // Delivered in a microtask, so the sender goes on before any listener runs. While silent,
    // messages vanish in both directions.
    if (!state.isSilent) queueMicrotask(() => target.dispatchEvent(new MessageEvent('message', { data })));
  };
  vi.stubGlobal('Worker', class {});
  // `clientMessagesManager` looks up this global with each new listener, so it reaches the fresh
  // target of the current test.
  vi.stubGlobal('addEventListener', inside.addEventListener.bind(inside));
  vi.stubGlobal('postMessage', postTo(outside));
  const worker = {
    postMessage: postTo(inside),
    addEventListener: vi.fn().mockImplementation(outside.addEventListener.bind(outside)),
    removeEventListener: noop,
  };
  const port = createWorkerPort({ worker });
  return { port, state, outside, send: createWorkerSender({ worker: port }), listen: createClientListener() };
}

beforeEach(() => void vi.useFakeTimers());

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

describe('messages', () => {
  it('find their own replies, in either direction and any order', async () => {
    const { port, send, listen } = connect();
    await createWorkerListener({ worker: port })('DOUBLE', ({ payload }, { reply }) => {
      setTimeout(() => reply(Number(payload) * 2), Number(payload));
    });
    listen('ASK', async ({ payload }, { reply }) =>
      reply(await createClientSender()({ type: 'DOUBLE', payload })),
    );
    // The worker passes each number back to the page, which answers 1 after 1 ms and 20 after 20
    // ms. The replies thus arrive in reverse, yet each caller gets its own.
    const answers = Promise.all([20, 1].map((payload) => send({ type: 'ASK', payload })));
    await vi.advanceTimersByTimeAsync(20);
    expect(await answers).toEqual([40, 2]);
  });

  // The last value holds a function, so the first attempt to post it throws and `postError` sends
  // name, message and stack instead. JSON leaves the function out of the text.
  it.each([
    ['an error', new Error('broken'), 'broken'],
    ['a text', 'broken', 'unknown error'],
    ['what cannot be cloned', { message: 'broken', retry: noop }, 'Unknown error: {"message":"broken"}'],
  ])('bring back %s that the worker throws', async (type, thrown, text) => {
    const { send, listen } = connect();
    listen(type, () => Promise.reject(thrown));
    await expect(send({ type })).rejects.toThrow(`MSG_ERROR[${type}] ${text}`);
  });

  it('run out of time also while the worker itself is awaited', async () => {
    // This worker never becomes available, so the limit has to cover that wait too. The catch is
    // attached at once, before the clock moves, so the rejection does not count as unhandled.
    const sent = createWorkerSender({ worker: new Promise(noop) })({ type: 'RPC' }).catch(String);
    await vi.advanceTimersByTimeAsync(30_000);
    expect(await sent).toBe(
      'SendToWorkerTimeoutError: Send to worker timeout error. event: RPC; maxWait: 30000ms',
    );
  });
});

describe('a guarded call', () => {
  // A line to a worker that answers the talk check, and a `call` that gives 'page' when the page
  // has to help itself.
  function guard() {
    const line = connect();
    answerWorkerCanTalkCheck();
    const checker = createWorkerHealthChecker({ enabled: true, worker: line.port, env: 'any' });
    const call = withSwHealthCheck(checker)(
      (type: string) => line.send({ type }),
      () => 'page',
    );
    return { ...line, checker, call };
  }

  it('waits once for a silent worker, and goes back to it after a probe', async () => {
    const { state, listen, checker, call } = guard();
    listen('WHO', (_message, { reply }) => reply('worker'));
    const onRecovery = vi.fn();
    checker.addSwHealthHooks({ onRecovery });
    state.isSilent = true;
    const first = call('WHO');
    await vi.advanceTimersByTimeAsync(30_000);
    // No time passes for the second call: the worker is already marked and is not waited for
    // again.
    expect([await first, await call('WHO')]).toEqual(['page', 'page']);

    state.isSilent = false;
    // One default interval. The worker was marked at 30 s and the probe runs at 90 s, hence the
    // downtime of 60,000.
    await vi.advanceTimersByTimeAsync(60_000);

    expect(await call('WHO')).toBe('worker');
    // The hook was given the live stats object, so the numbers compared here include the call just
    // made.
    expect(onRecovery.mock.calls).toMatchObject([
      [{ downtime: 60_000 }, { called: 2, failed: 1, success: 1 }],
    ]);
    // Neither the probing nor a finished request has left a timer behind.
    expect(vi.getTimerCount()).toBe(0);
  });

  it('does not wait for a worker whose script did not load', async () => {
    const { outside, call } = guard();
    outside.dispatchEvent(new Event('error'));
    // The clock is not advanced, so an answer here shows that no time limit was waited for.
    expect(await call('NOBODY')).toBe('page');
    expect(vi.getTimerCount()).toBe(0);
  });

  it('does not wait for a service worker whose registration hangs', async () => {
    vi.stubGlobal('navigator', { serviceWorker: { controller: {} } });
    const call = withSwHealthCheck(createSwHealthChecker({ enabled: true }))(
      () => createSwBoxSender()({ type: 'WHO' }),
      () => 'page',
    );
    expect(await call()).toBe('page');
  });

  it("passes the worker's own failure on, and still trusts it", async () => {
    const { listen, checker, call } = guard();
    listen('FAIL', () => Promise.reject(new Error('no')));
    // An error reply is still an answer: it reaches the caller instead of 'page', and the worker
    // stays healthy.
    await expect(call('FAIL')).rejects.toThrow('MSG_ERROR[FAIL] no');
    expect(checker.runHealthCheck()).toBe(true);
  });
});

it('gives addresses a query only for as long as the function runs', () => {
  const build = () => new URL('/worker.js?old', 'https://korvalo.example').search;
  // The given query replaces '?old' rather than being added to it, and the number becomes text.
  expect(withUrlSearchParams(build, { 'db-engine': 'idb', 'ww-logs': 1 })).toBe('?db-engine=idb&ww-logs=1');
  // An empty address makes the function throw; the last line shows that the query is lifted even
  // then.
  expect(() => withUrlSearchParams(() => new URL(''), 'a=b')).toThrow();
  expect(build()).toBe('?old');
});
