/*
 * Defines the failures of messaging between page and worker and turns a worker's error reply into
 * one of them. The distinction decides who does the work: withSwHealthCheck falls back to the page
 * after a sender timeout or an unavailable worker, while a processing error goes on to its caller.
 */
import { hasKey, isError, isObject, isString } from '@/foundation/guards';
import type { ErrorReply } from './worker-message';

/* The tests go by the name: an error that has crossed between threads is of no class. */

export class SendToWorkerTimeoutError extends Error {
  override readonly name = 'SendToWorkerTimeoutError';

  constructor(type: string, maxWait: number) {
    super(`Send to worker timeout error. event: ${type}; maxWait: ${maxWait}ms`);
  }
}

export class SendToClientTimeoutError extends Error {
  override readonly name = 'SendToClientTimeoutError';

  constructor(type: string, maxWait: number) {
    super(`Send to client timeout error. event: ${type}; maxWait: ${maxWait}ms`);
  }
}

export class WorkerUnavailableError extends Error {
  override readonly name = 'WorkerUnavailableError';

  constructor(cause?: unknown) {
    // A cause that is neither an error nor a string gives no text, so the message becomes 'Unknown
    // error'; the cause itself is kept.
    const text = isError(cause) ? cause.message : cause;
    super(isString(text) ? text : 'Unknown error');
    this.cause = cause;
  }
}

class SwBoxMessageProcessingError extends Error {
  override readonly name = 'SwBoxMessageProcessingError';

  constructor(type: string, cause: unknown) {
    super(`MSG_ERROR[${type}] ${hasKey(cause, 'message') ? String(cause.message) : 'unknown error'}`);
    this.cause = cause;
  }
}

export function toMessageProcessingError(type: string, { error, stack }: ErrorReply): Error {
  // This is how a worker says that it does no such work.
  if (isWorkerUnavailableError(error)) return new WorkerUnavailableError(`${type} is not served`);
  // The reply brings the stack in a field of its own. Reflect.set returns false on a frozen error,
  // where an assignment would throw.
  if (stack && isObject(error)) Reflect.set(error, 'stack', stack);
  return new SwBoxMessageProcessingError(type, error);
}

export function isSendToWorkerTimeoutError(value: unknown): boolean {
  return hasKey(value, 'name') && value.name === 'SendToWorkerTimeoutError';
}

export function isWorkerUnavailableError(value: unknown): boolean {
  return hasKey(value, 'name') && value.name === 'WorkerUnavailableError';
}
