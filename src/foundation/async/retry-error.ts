import { isError } from '@/foundation/guards';

export class RetryError extends Error {
  static readonly NAME = 'RetryError';

  /** How many retries had been made before the final failure. */
  readonly attempt: number;

  /** `cause` is the last failure: an error, or a result that was not accepted. */
  constructor(attempt: number, operationName = 'Operation', cause?: unknown) {
    super(`${operationName} failed after ${attempt} tries`);
    this.name = RetryError.NAME;
    this.attempt = attempt;
    this.cause = cause;
  }

  /** Goes by the name, so that errors from another bundle are recognised. */
  static is(value: unknown): value is RetryError {
    return isError(value) && value.name === RetryError.NAME;
  }
}
