/**
 * Turns raw setting values of unknown type into typed ones. Most parsers go through parseString,
 * which makes null and undefined an empty text, so the number parsers give NaN for them while
 * parseDuration gives 0. The JSON and pattern parsers catch syntax errors and hand them to an
 * optional callback instead of throwing.
 */
export type ParseFailure = (error: unknown) => void;

/** Reads a raw value. Null tells the getter to go on with its default. */
export type ValueParser<T> = (value: unknown, fallback?: unknown, onFail?: ParseFailure) => T;

const SECONDS_IN_UNIT: Readonly<Record<string, number>> = { s: 1, m: 60, h: 3600, d: 86_400, w: 604_800 };

const isMissing = (value: unknown): value is null | undefined => value === null || value === undefined;

export const parseString = (value: unknown): string => (isMissing(value) ? '' : String(value));

export const parseUrlString = (value: unknown): string => encodeURIComponent(parseString(value));

export function parseInteger(value: unknown): number {
  // Numbers pass unchanged, fractions included; only texts are cut to whole numbers, so "12px"
  // gives 12.
  if (typeof value === 'number') return value;
  // parseInt would give NaN for these two texts.
  if (value === 'Infinity' || value === '-Infinity') return Number(value);
  return Number.parseInt(parseString(value), 10);
}

/**
 * A decimal comma is accepted: "1,5" gives 1.5.
 */
export const parseDecimal = (value: unknown): number =>
  Number.parseFloat(parseString(value).replace(',', '.'));

export const parseBoolean = (value: unknown): boolean => /^(?:true|t|1)$/i.test(parseString(value));

/** Seconds: a number, or a text such as "1.5h". */
export function parseDuration(value: unknown): number {
  const text = parseString(value);
  const unit = /^[\d.]+([smhdw])$/.exec(text)?.[1];
  const seconds = typeof value === 'number' ? value : Number.parseFloat(text);
  // "1.5h" gives 1.5 * 3600 = 5400. A number or a text without a known unit counts as seconds, and
  // NaN becomes 0.
  return (seconds || 0) * (unit ? (SECONDS_IN_UNIT[unit] ?? 1) : 1);
}

export function parseJson(value: unknown, fallback: unknown = null, onFail?: ParseFailure): unknown {
  if (typeof value === 'object' && value !== null) return value;
  // Other types take the fallback without a call to onFail.
  if (typeof value !== 'string') return fallback;
  try {
    // Some sources put the JSON text between quotes once more, without escaping it.
    return JSON.parse(value.startsWith('"') ? value.slice(1, -1) : value);
  } catch (error) {
    onFail?.(error);
    return fallback;
  }
}

export function createEnumParser<T>(allowed: readonly T[]): ValueParser<T | null> {
  const values: readonly unknown[] = allowed;
  // The match is strict, so the text "1" does not match the number 1.
  return (value, fallback = null) => (values.includes(value) ? value : fallback) as T | null;
}

export function parseRegExp(value: unknown, _fallback?: unknown, onFail?: ParseFailure): RegExp | null {
  if (value instanceof RegExp) return value;
  try {
    return new RegExp(parseString(value));
  } catch (error) {
    onFail?.(error);
    return null;
  }
}
