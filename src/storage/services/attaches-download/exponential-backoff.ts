/*
 * Counts failures in a row and turns them into a waiting time and, if asked for, a hard limit.
 * Callers report each failure with recordFailure, await getDelay before the next try and call
 * reset after a success. The methods work on one state object held in the closure. Nothing here
 * stops a caller by force: the pause and the hard limit count only for those who ask about them.
 */
import { pageConsole } from '@/foundation/page';
import type { AttachesLogger } from './attaches-outcome';

export interface BackoffOptions {
  /** Failures in a row from which there is a pause. */
  threshold: number;
  baseMs: number;
  maxMs: number;
  /** Failures in a row from which callers should stop trying. */
  hardLimit?: number;
  /** Until a reset when absent. */
  hardLimitTtlMs?: number;
  logger?: AttachesLogger;
}

interface BackoffState {
  consecutiveCount: number;
  /** Times are milliseconds since the epoch, and 0 for none. */
  deadline: number;
  hardLimitActivatedAt: number;
  tokenRetryAttempt: number;
  delayPromise?: Promise<void>;
  delayResolve?: () => void;
  timerId?: ReturnType<typeof setTimeout>;
}

const IDLE: BackoffState = {
  consecutiveCount: 0,
  deadline: 0,
  hardLimitActivatedAt: 0,
  tokenRetryAttempt: 0,
};

function checkOptions({ threshold, baseMs, maxMs, hardLimit, hardLimitTtlMs }: BackoffOptions): void {
  if (threshold <= 0) throw new Error('threshold must be > 0');
  if (baseMs <= 0) throw new Error('baseMs must be > 0');
  if (maxMs < baseMs) throw new Error('maxMs must be >= baseMs');
  if (hardLimit !== undefined && hardLimit <= 0) throw new Error('hardLimit must be > 0 when provided');
  // recordFailure returns early below the threshold, so a smaller hardLimit could not take hold at
  // its own count.
  if (hardLimit !== undefined && hardLimit < threshold) throw new Error('hardLimit must be >= threshold');
  if (hardLimitTtlMs !== undefined && hardLimitTtlMs <= 0)
    throw new Error('hardLimitTtlMs must be > 0 when provided');
}

/** A pause that doubles with each failure in a row, and that all who wait share. */
export function createExponentialBackoff(options: BackoffOptions) {
  checkOptions(options);
  const { threshold, baseMs, maxMs, hardLimit, hardLimitTtlMs = Infinity, logger = pageConsole } = options;
  // A copy, so that backoffs do not share their counts and IDLE stays at zero for reset.
  const state = { ...IDLE };

  function isHardLimitActive(): boolean {
    return state.hardLimitActivatedAt > 0 && Date.now() - state.hardLimitActivatedAt < hardLimitTtlMs;
  }

  // Releases everyone who waits but leaves the deadline, so isActive may still be true and the
  // next getDelay then starts a new pause for the time that is left.
  function endPause(): void {
    clearTimeout(state.timerId);
    state.delayResolve?.();
    state.timerId = undefined;
    state.delayPromise = undefined;
    state.delayResolve = undefined;
  }

  function recordFailure(): void {
    state.consecutiveCount += 1;
    const { consecutiveCount } = state;
    if (consecutiveCount < threshold) return;
    // With threshold 3, baseMs 1000 and maxMs 5000, failures 3 to 6 give 1000, 2000, 4000 and
    // 5000, since 8000 is over the cap.
    const delay = Math.min(baseMs * 2 ** (consecutiveCount - threshold), maxMs);
    state.deadline = Date.now() + delay;
    if (consecutiveCount === threshold) {
      logger.warn('ExponentialBackoff: backoff activated', {
        consecutiveCount,
        delay,
        deadline: state.deadline,
      });
    }

    if (hardLimit === undefined || consecutiveCount < hardLimit) return;
    // Failures under an active limit do not prolong it. Once hardLimitTtlMs has run out, the next
    // failure starts it again.
    if (!isHardLimitActive()) state.hardLimitActivatedAt = Date.now();
    if (consecutiveCount === hardLimit) {
      const { hardLimitActivatedAt } = state;
      logger.info('ExponentialBackoff: hard limit activated', { consecutiveCount, hardLimitActivatedAt });
    }
  }

  function reset(): void {
    const previousConsecutiveCount = state.consecutiveCount;
    // IDLE holds no promise, resolver or timer, so those outlive this assignment; without endPause
    // the waiters would stay until the old timer fires.
    Object.assign(state, IDLE);
    endPause();
    if (previousConsecutiveCount >= threshold)
      logger.info('ExponentialBackoff: reset', { previousConsecutiveCount });
  }

  /** A pause that was handed out keeps its end, whatever fails meanwhile. */
  function getDelay(): Promise<void> {
    const remaining = state.deadline - Date.now();
    if (remaining <= 0) return Promise.resolve();
    state.delayPromise ??= new Promise((resolve) => {
      logger.info('ExponentialBackoff: delay started', { remaining });
      state.delayResolve = resolve;
      state.timerId = setTimeout(endPause, remaining);
    });
    return state.delayPromise;
  }

  return {
    state,
    recordFailure,
    reset,
    getDelay,
    endPause,
    isHardLimitActive,
    isActive: () => Date.now() < state.deadline,
    recordTokenFetchAttempt: () => ++state.tokenRetryAttempt,
    // A getter, because a plain property would keep the count from the moment of creation.
    get failureCount() {
      return state.consecutiveCount;
    },
    get tokenRetryAttempt() {
      return state.tokenRetryAttempt;
    },
  };
}

export type ExponentialBackoff = ReturnType<typeof createExponentialBackoff>;
