import { isError } from '@/foundation/guards';

export class TimeoutError extends Error {
  static readonly NAME = 'TimeoutError';

  constructor(milliseconds: number, operationName = 'Operation') {
    super(`${operationName} timed out after ${milliseconds}ms`);
    this.name = TimeoutError.NAME;
  }

  /** Goes by the name, so that errors from another bundle are recognised. */
  static is(value: unknown): value is TimeoutError {
    return isError(value) && value.name === TimeoutError.NAME;
  }
}
