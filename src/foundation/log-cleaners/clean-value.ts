import { hasKey, isError, isFunction, isNumber } from '@/foundation/guards';
import type { ValueCleaner } from './value-cleaners';

/** An error as a record. Errors of the HTTP client would write themselves with the whole request, headers included. */
export function describeError(error: Error): Record<string, unknown> {
  const { name, message, stack } = error;
  const status =
    hasKey(error, 'response') && hasKey(error.response, 'status') ? error.response.status : undefined;
  return {
    name,
    message,
    stack,
    ...(hasKey(error, 'code') && { code: error.code }),
    ...(hasKey(error, 'status') ? { status: error.status } : status !== undefined && { status }),
  };
}

/** "[object Object]", "[object Array]", "[object Window]" … */
export function getTypeText(value: unknown): string {
  return Object.prototype.toString.call(value);
}

/** The window, the document and its nodes: their members lead through the whole page. */
function isHostObject(value: object): boolean {
  return value === globalThis || ('nodeType' in value && isNumber(value.nodeType) && 'nodeName' in value);
}

/** Objects that decide themselves what JSON shows of them, such as addresses and headers, are cleaned in that form. */
function getWrittenForm(value: object): unknown {
  if (isError(value)) return describeError(value);
  if (value instanceof Date || getTypeText(value) === '[object Object]') return value;
  return hasKey(value, 'toJSON') && isFunction(value.toJSON) ? value.toJSON() : value;
}

/**
 * A copy that is safe to log: every list and record is new, other values went through the cleaners. An object that
 * was met before becomes a text, which also ends cycles.
 */
export function cleanValue(
  value: unknown,
  cleaners: readonly ValueCleaner[],
  path: readonly string[] = [],
  seen: Set<unknown> = new Set(),
): unknown {
  if (value === null || value === undefined) return value;
  try {
    if (typeof value === 'object') {
      if (isHostObject(value)) return getTypeText(value);
      if (seen.has(value)) return `${getTypeText(value)}(cycle)`;
      if (Array.isArray(value)) {
        seen.add(value);
        return value.map((item: unknown, index) =>
          cleanValue(item, cleaners, [...path, String(index)], seen),
        );
      }
      const written = getWrittenForm(value);
      if (written !== value) {
        seen.add(value);
        return cleanValue(written, cleaners, path, seen);
      }
      if (getTypeText(value) === '[object Object]') {
        seen.add(value);
        return Object.fromEntries(
          Object.entries(value).map(([key, member]: [string, unknown]) => [
            key,
            cleanValue(member, cleaners, [...path, key], seen),
          ]),
        );
      }
    }
    return cleaners.reduce<unknown>((cleaned, clean) => clean(cleaned, path), value);
  } catch (error) {
    return `[${error}]`;
  }
}
