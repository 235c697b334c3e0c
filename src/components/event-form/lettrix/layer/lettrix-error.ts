/*
 * Gives failures a type from a fixed set and a message that adds a short account of the cause.
 */
import { isError } from '@/foundation/guards';

export const LettrixErrorType = {
  INIT_ERROR: 'InitError',
  EXECUTE_COMMAND_ERROR: 'ExecuteCommandError',
  TRANSACTION_ERROR: 'TransactionError',
  SYNC_ERROR: 'SyncError',
  KNOWN_ERROR: 'KnownError',
} as const;
export type LettrixErrorType = (typeof LettrixErrorType)[keyof typeof LettrixErrorType];

const MAX_REASON_LENGTH = 100;
const ELLIPSIS = '...';

function describe(type: LettrixErrorType, cause: unknown): string {
  if (cause === undefined) return type;
  if (!isError(cause)) return `${type}  \n\t - ${String(cause)}`;
  const { name, message } = cause;
  const isLong = message.length > MAX_REASON_LENGTH;
  // A message of 101 characters becomes its first 97 and the three dots, 100 in all; one of
  // exactly 100 stays whole.
  const reason = isLong ? message.slice(0, MAX_REASON_LENGTH - ELLIPSIS.length) + ELLIPSIS : message;
  return `${type} \n\t - ${name}: ${reason}`;
}

export class LettrixError extends Error {
  constructor(
    readonly type: LettrixErrorType,
    cause?: unknown,
  ) {
    super(describe(type, cause));
    this.name = 'LettrixError';
    // Kept whole, since the message may hold only its shortened text.
    this.cause = cause;
  }
}
