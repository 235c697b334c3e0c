import { tryOr } from '@/foundation/functions';
import { hasKey, isString } from '@/foundation/guards';
import type { ReportedError } from './reported-error';

const unreadable = '[object object]';

export function getText(value: unknown): string {
  return tryOr(() => String(value), unreadable);
}

/** An error in place of something else that was thrown or reported. */
export function wrapError(value: unknown, data: unknown = null): ReportedError {
  const text = getText(hasKey(value, 'message') ? value.message : value);
  const isUnreadable = text.toLowerCase() === unreadable;
  const error: ReportedError = new Error(isUnreadable ? 'Attempt log not error' : `Custom: ${text}`);
  if (hasKey(value, 'stack') && isString(value.stack) && value.stack) {
    if (hasKey(value, 'name') && isString(value.name)) error.name = value.name;
    error.stack = value.stack;
  } else {
    // This function and the logger's own that calls it.
    error.stackOffset = 2;
  }
  error.detail = { err: error, ...(isUnreadable && { reason: value }), data };
  return error;
}
