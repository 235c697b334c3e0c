import { resolveValue } from '@/foundation/functions';
import { TimeoutError } from './timeout-error';

export interface TimeoutOptions {
  /** Makes the error of a time-out; giving nothing leaves it to `TimeoutError`. */
  createError?: (milliseconds: number) => Error | undefined;
  /** The operation's name, which begins the message of the default error. */
  errorMessage?: string;
}

/** An asynchronous result, or the function that starts the work. */
export type AsyncOperation<T> = PromiseLike<T> | (() => T | PromiseLike<T>);

/** The operation's outcome, or a failure when that takes too long. The operation itself is not stopped. */
export async function withTimeout<T>(
  operation: AsyncOperation<T>,
  milliseconds: number,
  { createError, errorMessage }: TimeoutOptions = {},
): Promise<T> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const timeout = new Promise<never>((_resolve, reject) => {
    timer = setTimeout(() => {
      reject(createError?.(milliseconds) ?? new TimeoutError(milliseconds, errorMessage));
    }, milliseconds);
  });
  try {
    return await Promise.race([resolveValue<T | PromiseLike<T>, []>(operation), timeout]);
  } finally {
    clearTimeout(timer);
  }
}

/** For storing: each call of the function has a time-out of its own. */
export function deferWithTimeout<T>(
  operation: AsyncOperation<T>,
  milliseconds: number,
  options?: TimeoutOptions,
): () => Promise<T> {
  return () => withTimeout(operation, milliseconds, options);
}
