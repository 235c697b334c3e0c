import { isError } from '@/foundation/guards';

/** The server does not accept the token. */
export class InvalidTokenError extends Error {
  static readonly NAME = 'InvalidTokenError';

  constructor(reason: string, cause?: unknown) {
    super(`[InvalidTokenError#constructor] Invalid access token. Reason: ${reason}`);
    this.name = InvalidTokenError.NAME;
    this.cause = cause;
  }

  /** Goes by the name, so that errors from another bundle are recognised. */
  static is(value: unknown): value is InvalidTokenError {
    return isError(value) && value.name === InvalidTokenError.NAME;
  }
}

/** Whoever hands out the tokens gave none. */
export class FetchTokenError extends Error {
  static readonly NAME = 'FetchTokenError';

  constructor(cause?: unknown) {
    super('[FetchTokenError#constructor] Failed to fetch access token.');
    this.name = FetchTokenError.NAME;
    this.cause = cause;
  }

  static is(value: unknown): value is FetchTokenError {
    return isError(value) && value.name === FetchTokenError.NAME;
  }
}
