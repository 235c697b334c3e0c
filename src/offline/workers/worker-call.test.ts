/*
 * Checks that a WorkerCall has its work done exactly once, however late the worker is. Page and
 * worker compete for one local lock under fake timers, and the list of who did the work is
 * compared along with the answer.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { createOpenPromise } from '@/foundation/async';
import { createLocalLocks } from '@/storage/db';
import { WorkerCall } from './worker-call';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** A worker that gets to the work, and ends it, after those times. Gives who has done it, and the page's answer. */
async function callLateWorker({ beginsAt, endsAt }: { beginsAt: number; endsAt: number }) {
  const withLock = createLocalLocks();
  const done: string[] = [];
  const call = new WorkerCall<string>({
    maxWaitMs: 1000,
    withLock,
    post: (lock) => {
      const { promise, resolve } = createOpenPromise<string>();
      const work = async () => {
        done.push('worker');
        await new Promise((end) => setTimeout(end, endsAt - beginsAt));
        resolve('by the worker');
      };
      // With ifAvailable the worker does not queue for the lock: if the page already holds it, the
      // work is skipped.
      setTimeout(() => void withLock(lock, work, { ifAvailable: true }), beginsAt);
      return promise;
    },
  });
  const workInPage = async () => {
    done.push('page');
    return 'by the page';
  };
  const answer = call.send().catch(() => call.takeOver(workInPage));
  // Long enough for the slowest case: the work that ends at 4000, and the second that takeOver
  // still waits for an answer.
  await vi.advanceTimersByTimeAsync(10_000);
  return [await answer, done];
}

// The page gives up at 1000. A worker that began at 500 holds the lock until 4000, so its answer
// is awaited; one that comes at 1500 finds the lock taken, and the page works.
it.each([
  ['is in time', { beginsAt: 0, endsAt: 500 }, 'by the worker', ['worker']],
  ['ends late', { beginsAt: 500, endsAt: 4000 }, 'by the worker', ['worker']],
  ['begins late', { beginsAt: 1500, endsAt: 1600 }, 'by the page', ['page']],
])('has work done once by a worker that %s', async (_name, times, answer, done) => {
  expect(await callLateWorker(times)).toEqual([answer, done]);
});
