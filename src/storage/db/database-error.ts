/*
 * Turns whatever was thrown into one error with a code and a readable text. The constructor asks
 * getCode and getTransactionId about the original value, then joins code, shortened text,
 * transaction id and details into one message, a line for each. The original stays whole as the
 * cause.
 */
import { hasKey, isObject, isString } from '@/foundation/guards';
import { safeJsonStringify } from '@/foundation/plain-data';
import { SqlBridgeError } from './sql-bridge-error';

const MAX_MESSAGE_LENGTH = 500;

/** Names of SQLite's primary result codes; the last two are our own. */
const SQLITE_RESULT_CODES: Readonly<Record<string, string>> = {
  1: 'SQLITE_ERROR',
  2: 'SQLITE_INTERNAL',
  3: 'SQLITE_PERM',
  4: 'SQLITE_ABORT',
  5: 'SQLITE_BUSY',
  6: 'SQLITE_LOCKED',
  7: 'SQLITE_NOMEM',
  8: 'SQLITE_READONLY',
  9: 'SQLITE_INTERRUPT',
  10: 'SQLITE_IOERR',
  11: 'SQLITE_CORRUPT',
  12: 'SQLITE_NOTFOUND',
  13: 'SQLITE_FULL',
  14: 'SQLITE_CANTOPEN',
  15: 'SQLITE_PROTOCOL',
  16: 'SQLITE_EMPTY',
  17: 'SQLITE_SCHEMA',
  18: 'SQLITE_TOOBIG',
  19: 'SQLITE_CONSTRAINT',
  20: 'SQLITE_MISMATCH',
  21: 'SQLITE_MISUSE',
  22: 'SQLITE_NOLFS',
  23: 'SQLITE_AUTH',
  24: 'SQLITE_FORMAT',
  25: 'SQLITE_RANGE',
  26: 'SQLITE_NOTADB',
  27: 'SQLITE_NOTICE',
  28: 'SQLITE_WARNING',
  NO_CODE: 'NO_CODE',
  UNKNOWN: 'UNKNOWN',
};

function getCode(error: unknown): string {
  if (!(error instanceof SqlBridgeError)) return 'NO_CODE';
  // Compared as text, so 5 and '5' are alike, and looked at before the code: with code 19, type 4
  // gives UNKNOWN, but a type other than 4 and 5 gives SQLITE_CONSTRAINT. A code outside the table
  // becomes NO_CODE.
  const type = String(error.type);
  if (type === '5') return 'NO_CODE';
  if (type === '4') return 'UNKNOWN';
  return SQLITE_RESULT_CODES[error.code] ?? 'NO_CODE';
}

function getTransactionId(error: unknown): unknown {
  if (!isObject(error)) return undefined;
  // An id on the error itself wins; the cause is asked only for a SqlBridgeError.
  if (error.transactionId !== undefined) return error.transactionId;
  if (!(error instanceof SqlBridgeError)) return undefined;
  return hasKey(error.cause, 'transactionId') ? error.cause.transactionId : undefined;
}

/** What every failed call of a local database ends with; the health check goes by its name, code and texts. */
export class DatabaseError extends Error {
  static readonly NAME = 'DatabaseError';

  readonly code: string;

  constructor(error: unknown, details?: string) {
    const code = getCode(error);
    const transactionId = getTransactionId(error);
    const lines = [code, DatabaseError.sanitizeErrorMessage(error)];
    // An id that is not a string is left out of the message.
    if (isString(transactionId)) lines.push(`TransactionId: ${transactionId}`);
    if (isString(details)) lines.push(`Details: ${details}`);
    super(lines.join('\n\t'));
    this.name = DatabaseError.NAME;
    this.code = code;
    this.cause = error;
  }

  /** Cut short: a refused statement repeats itself whole, with everybody's data in it. */
  static sanitizeErrorMessage(value: unknown): string {
    // Objects start empty and are built from name and message, as in "TypeError: failed"; only
    // when both are missing does their JSON stand in.
    let text = isObject(value) ? '' : String(value);
    if (isObject(value)) {
      if (value.name) text += `${String(value.name)}: `;
      if (value.message) text += String(value.message);
      if (!text) text = safeJsonStringify(value) ?? '';
    }
    // 500 characters stay as they are; 501 become 499 and the ellipsis, so the result never
    // exceeds the limit.
    return text.length > MAX_MESSAGE_LENGTH ? `${text.slice(0, MAX_MESSAGE_LENGTH - 1)}…` : text;
  }
}
