import { hasKey, isError, isFunction, isNumber, isString } from '@/foundation/guards';

/** Gives what may be logged of the value; the path leads to it, from an argument's position on. */
export type ValueCleaner = (value: unknown, path: readonly string[]) => unknown;

export const CUT_MARK = '<<CUT>>';

/**
 * Cuts values by name: those below a key of that name, and in texts those of query parameters and JSON members.
 * `name` is a pattern; without `isExact` it may also be a part of the name, set off by a dot, an underscore or a
 * hyphen.
 */
export function createPropCleaner(name: string, isExact = false): ValueCleaner {
  // Parts of names are bounded: a long text by somebody else must not keep the cleaner busy for seconds.
  const key = isExact ? name : `(?:[a-z._-]{0,64}[._-])?(?:${name})(?:[._-][a-z._-]{0,64})?`;
  const parameter = isExact ? name : `(?:[^=&?]{0,64}[._-])?(?:${name})(?:[._-][^=&?]{0,64})?`;
  const keyPattern = new RegExp(`^(?:${key})$`, 'i');
  const parameterPattern = new RegExp(`(^|[&?])(${parameter})=[^&\\s]*`, 'gi');
  // Requests carry JSON within JSON, so that quotation marks may be escaped, also more than once. Those within the
  // value have twice as many backslashes as the one that opens it, and one more.
  const memberPattern = new RegExp(
    `("(?:${key})\\\\*"\\s*:\\s*(\\\\*)")(?:[^"\\\\]|\\\\+[^"\\\\]|(?:\\2\\2\\\\\\\\)*\\2\\2\\\\")*`,
    'gi',
  );
  return (value, path) => {
    if (path.some((element) => keyPattern.test(element))) return CUT_MARK;
    if (!isString(value)) return value;
    const text = value.includes('=') ? value.replace(parameterPattern, `$1$2=${CUT_MARK}`) : value;
    return text.includes('"') ? text.replace(memberPattern, `$1${CUT_MARK}`) : text;
  };
}

export const emailCleaner = createPropCleaner('x?email');
export const tokenCleaner = createPropCleaner(
  '(?:x-)?(?:csrf-)?(?:access|amp|auth|api|bearer|secret|client|user|session)?[-_]?token',
  true,
);
export const cookieCleaner = createPropCleaner('cookie');

const cutAuthorization = createPropCleaner('authorization');
const credentialsPattern = /\b(Bearer|ZuntalToken)(\s+|%20)[\w.~+/=-]+/gi;

/** The header of that name, and what it holds wherever a text quotes it. */
export const authorizationCleaner: ValueCleaner = (value, path) => {
  const cleaned = cutAuthorization(value, path);
  return isString(cleaned) ? cleaned.replace(credentialsPattern, `$1$2${CUT_MARK}`) : cleaned;
};

/** What no log may hold, whatever is logged. */
export const defaultLogCleaners: readonly ValueCleaner[] = [
  emailCleaner,
  tokenCleaner,
  cookieCleaner,
  authorizationCleaner,
];

/** For texts that leave the page outside of any log entry. */
export function cleanText(text: string): string {
  return String(defaultLogCleaners.reduce<unknown>((cleaned, clean) => clean(cleaned, []), text));
}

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
function getTypeText(value: unknown): string {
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
