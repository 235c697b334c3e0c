import { noop } from '@/foundation/functions';
import { untilAborted } from './until-aborted';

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
  let cancel = noop;
  const whenIdle = () =>
    new Promise<void>((resolve) => {
      cancel = scheduleIdle(resolve, timeout);
    });
  return untilAborted(
    controller?.signal,
    () => whenIdle().then(task),
    () => cancel(),
  );
}
