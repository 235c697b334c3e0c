/*
 * Reduces a logged value to plain JSON data. Errors at the top, under one of three usual keys or
 * inside `args` are spelled out first, since `JSON.stringify` skips an error's own fields; all
 * else takes a round trip through JSON text.
 */
import { isArray, isError, isPlainObject } from '@/foundation/guards';

const NOT_SERIALIZABLE = '<Non serializable value>';
const ERROR_KEYS = ['error', 'err', 'e'] as const;

function describeError({ name, message, stack }: Error): Record<string, unknown> {
  return { name, message, stack };
}

function copyAsJson(value: unknown): unknown {
  return value === undefined ? null : JSON.parse(JSON.stringify(value));
}

function toJsonSafe(detail: unknown): unknown {
  if (isError(detail)) return describeError(detail);
  const errorKey = isPlainObject(detail) ? ERROR_KEYS.find((key) => isError(detail[key])) : undefined;
  if (!isPlainObject(detail) || !errorKey) {
    try {
      return copyAsJson(detail);
    } catch {
      return NOT_SERIALIZABLE;
    }
  }
  const error = detail[errorKey];
  const described = { [errorKey]: isError(error) ? describeError(error) : null };
  try {
    return copyAsJson({ ...detail, ...described });
  } catch {
    // A cycle or a bigint elsewhere in the detail costs the other fields, but not the error.
    return described;
  }
}

/** What a log line tells, in a form that a database keeps: errors as their name, message and stack. */
export function toJsonSafeLogDetail(detail: unknown): unknown {
  if (!isPlainObject(detail) || !isArray(detail.args)) return toJsonSafe(detail);
  // Each argument is converted alone, so that one which JSON refuses does not spoil the others.
  return toJsonSafe({ ...detail, args: detail.args.map(toJsonSafe) });
}
