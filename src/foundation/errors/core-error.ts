import { isError, isFunction } from '@/foundation/guards';
import { toError } from './to-error';

declare global {
  // Older engines keep no cause of their own; our errors carry it as a plain member.
  interface Error {
    cause?: unknown;
  }
}

const MAX_CAUSE_DEPTH = 100;

/** Lets the stack begin where the error was thrown; only some engines can. */
function omitConstructorFrame(error: Error, errorClass: unknown): void {
  const captureStackTrace: unknown = Reflect.get(Error, 'captureStackTrace');
  if (isFunction(captureStackTrace)) captureStackTrace.call(Error, error, errorClass);
}

export interface CoreErrorOptions {
  /** Names the case: a service word, a slash and a case word, such as "MAILAPI/RPC_ERROR". */
  kind?: string;
  cause?: unknown;
  /** Whatever helps to understand the case: a response, a retry count, an origin. */
  detail?: unknown;
}

/** The common error of the calendar: a message with a kind to decide by and the error that led to it. */
export class CoreError extends Error {
  static readonly NAME = 'CoreError';

  readonly kind: string;
  declare readonly detail?: unknown;

  constructor(message: string, { kind = 'UNKNOWN', cause, detail }: CoreErrorOptions = {}) {
    const reason = cause ? `\ncaused by: ${toError(cause).message}` : '';
    super(`[kind:${kind}]. ${message}${reason}`);
    this.name = CoreError.NAME;
    this.kind = kind;
    if (cause !== undefined) this.cause = cause;
    if (detail !== undefined) this.detail = detail;
    omitConstructorFrame(this, CoreError);
  }

  /** Goes by the name, so that errors from another bundle are recognised. */
  static is(value: unknown): value is CoreError {
    return isError(value) && value.name === CoreError.NAME;
  }

  static cast<F>(value: unknown, fallback: F): CoreError | F {
    return CoreError.is(value) ? value : fallback;
  }

  /** The first error along the chain of causes, the error itself included, for which the test holds. */
  static find(
    error: unknown,
    predicate: (error: Error) => boolean,
    maxDepth = MAX_CAUSE_DEPTH,
  ): Error | undefined {
    const visited = new Set<Error>();
    let current = error;
    for (let depth = 0; depth < maxDepth; depth += 1) {
      if (!isError(current) || visited.has(current)) return undefined;
      if (predicate(current)) return current;
      visited.add(current);
      current = current.cause;
    }
    return undefined;
  }

  static findByKind(error: unknown, kind: string, maxDepth = MAX_CAUSE_DEPTH): CoreError | null {
    const found = CoreError.find(
      error,
      (candidate) => CoreError.is(candidate) && candidate.kind === kind,
      maxDepth,
    );
    return CoreError.cast(found, null);
  }
}
