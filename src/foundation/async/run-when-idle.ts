import { AbortedByController } from '@/foundation/errors';

const DEFAULT_TIMEOUT_MS = 1000;

export interface IdleOptions {
  /** Aborting it before the task is done rejects the promise; a task that has not begun never runs. */
  controller?: AbortController;
  /** The task begins after this many milliseconds at the latest. */
  timeout?: number;
}

/** Calls back once: when the host is idle or the time is up. Gives the function that calls it off. */
function scheduleIdle(callback: () => void, timeoutMs: number): () => void {
  let isOver = false;
  const cancel = () => {
    isOver = true;
    clearTimeout(timer);
  };
  const run = () => {
    if (isOver) return;
    cancel();
    callback();
  };
  // The timer always runs along: a hidden page gets neither idle time nor frames, a worker has neither.
  const timer = setTimeout(run, timeoutMs);
  if (typeof requestIdleCallback === 'function') requestIdleCallback(run, { timeout: timeoutMs });
  else if (typeof requestAnimationFrame === 'function') requestAnimationFrame(run);
  return cancel;
}

/** Runs the task when nothing more urgent is to be done. */
export function runWhenIdle<T>(
  task: () => T | PromiseLike<T>,
  { controller, timeout = DEFAULT_TIMEOUT_MS }: IdleOptions = {},
): Promise<T> {
  const signal = controller?.signal;
  return new Promise<T>((resolve, reject) => {
    const stopListening = () => signal?.removeEventListener('abort', abort);
    const abort = () => {
      cancelSchedule();
      stopListening();
      reject(new AbortedByController());
    };
    const run = async () => {
      if (signal?.aborted) {
        abort();
        return;
      }
      try {
        resolve(await task());
      } catch (error) {
        reject(error);
      } finally {
        stopListening();
      }
    };
    const cancelSchedule = scheduleIdle(() => void run(), timeout);
    signal?.addEventListener('abort', abort);
  });
}
