/*
 * Checks that a transaction which begins after the bridge has stopped waiting is rolled back. The
 * connect helper plays the page: it records what the worker posts and answers through a message
 * event that repeats the request's fields and adds a transaction id.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { createClientSender } from '@/storage/workers';
import { createOfflineWorkerEnv } from './offline-worker-env';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/** The worker of a page whose database has begun a transaction only after so long. */
function connect(beginsAfterMs: number) {
  const inside = new EventTarget();
  const asked: unknown[] = [];
  const answer = (request: object) => {
    const data = { ...request, payload: { transactionId: '7' } };
    inside.dispatchEvent(new MessageEvent('message', { data }));
  };
  vi.stubGlobal('addEventListener', inside.addEventListener.bind(inside));
  vi.stubGlobal('postMessage', (request: { payload: { bridgeMsgType: string } }) => {
    asked.push(request.payload);
    setTimeout(answer, request.payload.bridgeMsgType === 'DB::BeginTransaction' ? beginsAfterMs : 0, request);
  });
  const { sqlBridge } = createOfflineWorkerEnv(new URLSearchParams(), createClientSender());
  return { asked, sqlBridge };
}

it('leaves no transaction open that has begun too late: nobody else could write', async () => {
  // The limit is 30 s: the send fails then, the answer with id 7 comes at 31 s, and 40 s leaves
  // room for the rollback.
  const { asked, sqlBridge } = connect(31_000);
  // Caught at once, since the rejection comes while the clock is being moved.
  const beginning = sqlBridge?.send('DB::BeginTransaction', { mode: 'readwrite' }).catch(String);
  await vi.advanceTimersByTimeAsync(40_000);
  expect(await beginning).toContain('DB::BeginTransaction timed out');
  expect(asked.slice(1)).toEqual([
    { bridgeMsgType: 'DB::RollbackTransaction', payload: { transactionId: '7' } },
  ]);
});
