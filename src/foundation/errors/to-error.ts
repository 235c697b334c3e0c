import { tryOr } from '@/foundation/functions';
import { isError, isPlainObject, isString } from '@/foundation/guards';
import { safeJsonStringify } from '@/foundation/plain-data';

function describeValue(value: unknown): string {
  if (isPlainObject(value)) return safeJsonStringify(value) ?? '';
  return tryOr(() => String(value), '');
}

/** Whatever was thrown, as an error: an error stays as it is, a text becomes the message. */
export function toError(value: unknown): Error {
  if (isError(value)) return value;
  return new Error(isString(value) ? value : `Unknown error: ${describeValue(value)}`);
}
