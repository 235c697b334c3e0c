import { getJitteredBackoff } from './jittered-backoff';
import { RetryError } from './retry-error';
import { sleep } from './sleep';

export interface RetryControls {
  /** Makes the running try the last one, whatever its outcome. */
  cancelRetry: () => void;
}

export interface RetryOptions<T> {
  /** Retries after the first try. */
  maxRetries?: number;
  isRetryable?: (cause: unknown) => boolean;
  /** A result that is not accepted counts as a failure with the result as its cause. */
  validateResult?: (result: T) => boolean;
  /** Longest pause between two tries, in milliseconds. */
  maxWait?: number;
  baseWait?: number;
  /** What comes out when no try succeeded: its value, or what it throws (default: the error itself). */
  formatError?: (error: RetryError) => T | PromiseLike<T>;
  /** Runs after the pause and before the next try; when it fails, so does the call. */
  beforeRetry?: (error: RetryError) => unknown;
  operationName?: string;
}

function throwError(error: RetryError): never {
  throw error;
}

/** Tries the operation again after a failure, with growing random pauses. */
export function withRetry<A, T>(
  operation: (argument: A, controls: RetryControls) => T | PromiseLike<T>,
  defaults?: RetryOptions<T>,
): (argument: A, options?: RetryOptions<T>) => Promise<T> {
  return async (argument, options) => {
    const {
      maxRetries = 3,
      isRetryable = () => true,
      validateResult = () => true,
      maxWait = 1000,
      baseWait = 200,
      formatError = throwError,
      beforeRetry,
      operationName,
    }: RetryOptions<T> = { ...defaults, ...options };
    let finalError = new RetryError(0, operationName);
    let isCancelled = false;
    const controls: RetryControls = {
      cancelRetry: () => {
        isCancelled = true;
      },
    };

    for (let attempt = 0; attempt <= maxRetries; attempt += 1) {
      let cause: unknown;
      try {
        const result = await operation(argument, controls);
        if (validateResult(result)) return result;
        cause = result;
      } catch (error) {
        cause = error;
      }
      finalError = new RetryError(attempt, operationName, cause);
      if (isCancelled || !isRetryable(cause)) break;
      if (attempt < maxRetries) {
        await sleep(getJitteredBackoff(attempt, maxWait, baseWait));
        await beforeRetry?.(finalError);
      }
    }
    return formatError(finalError);
  };
}
