import { createOpenPromise, sleep, withTimeout } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { createUuid } from '@/foundation/ids';
import { type WithLock, withWebLock } from '@/storage/db';
import { SendToWorkerTimeoutError } from '@/storage/workers';

interface WorkerCallInit<R> {
  /** Asks the worker, which works only if it gets that lock at once, and answers before it lets go of it. */
  post: (lock: string) => Promise<R>;
  maxWaitMs: number;
  withLock?: WithLock;
}

/** The longest that the page waits for work that a slow worker has begun. */
const LONGEST_WORK_MS = 60_000;
const ANSWER_ARRIVES_MS = 1000;

/**
 * Work that must be done once. A worker on a busy phone may be late rather than gone, and would do it after the page has:
 * an event would be there already, and an old answer would be stored over a newer change.
 */
export class WorkerCall<R> {
  private readonly lock = `calendar-offline-call-${createUuid()}`;
  private answer: Promise<R> | undefined;

  constructor(private readonly init: WorkerCallInit<R>) {}

  send(): Promise<R> {
    const { post, maxWaitMs } = this.init;
    this.answer = post(this.lock);
    return withTimeout(this.answer, maxWaitMs, {
      createError: () => new SendToWorkerTimeoutError('FOUNDATION_RPC', maxWaitMs),
    });
  }

  /** Once the worker can no longer begin. What it had begun is waited for, and not done again. */
  async takeOver(work: () => R | Promise<R>): Promise<R> {
    if (!this.answer) return work();
    const late = this.answer.then(
      (value) => ({ value }),
      // Nothing came of it, so there is nothing to do twice.
      () => undefined,
    );
    await withTimeout(Promise.race([this.keepLock(), late]), LONGEST_WORK_MS).catch(noop);
    const answered = await Promise.race([late, sleep(ANSWER_ARRIVES_MS)]);
    return answered ? answered.value : work();
  }

  private keepLock(): Promise<void> {
    const { withLock = withWebLock } = this.init;
    const { promise, resolve } = createOpenPromise();
    withLock(this.lock, () => {
      resolve();
      return new Promise(noop);
    }).catch(resolve);
    return promise;
  }
}
