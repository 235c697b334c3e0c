export interface SqlBridgeErrorOptions {
  type?: string | number;
  code?: string | number;
  text?: string;
  /** The native side's own record, with the id of the transaction that it failed in. */
  cause?: unknown;
}

/** An error answer of the native database. */
export class SqlBridgeError extends Error {
  static readonly NAME = 'SqlBridgeError';

  readonly type: string | number;
  readonly code: string | number;

  constructor({
    type = 'UNKNOWN',
    code = 'NO_CODE',
    text = 'Unknown error',
    cause,
  }: SqlBridgeErrorOptions = {}) {
    super(`[${type}:${code}] ${text}`);
    this.name = SqlBridgeError.NAME;
    this.type = type;
    this.code = code;
    this.cause = cause;
  }
}
