import { features } from './features';

/*
 * The readers behind the flag constants. They are marked as free of side effects, so that a bundle keeps only the
 * constants that something in it uses.
 */

/** On when present; the remote configuration can also switch it off by the value false. */
// @__NO_SIDE_EFFECTS__
export function isPresent(key: string): boolean {
  return features.has(key);
}

// @__NO_SIDE_EFFECTS__
export function readBoolean(key: string, defaultValue = false): boolean {
  return features.getAsBoolean(key, defaultValue);
}

/** NaN for a key that is present without a number. */
// @__NO_SIDE_EFFECTS__
export function readInteger(key: string, defaultValue?: number): number {
  return features.getAsInt(key, defaultValue);
}

/** For waits and counts of tries, which are never NaN: a repeating timer on it would fire without a pause. */
// @__NO_SIDE_EFFECTS__
export function readDelay(key: string, defaultValue: number): number {
  const value = readInteger(key, defaultValue);
  return Number.isNaN(value) ? defaultValue : value;
}

/** Milliseconds of a duration such as "1.5h". */
// @__NO_SIDE_EFFECTS__
export function readDurationMs(key: string, defaultValue: string): number {
  return features.getAsDuration(key, defaultValue) * 1000;
}

// @__NO_SIDE_EFFECTS__
export function readText(key: string, defaultValue?: string): string {
  return features.getAsString(key, defaultValue);
}

/** The value may use the store's address variables. */
// @__NO_SIDE_EFFECTS__
export function readAddress(key: string, defaultValue?: string): string {
  return features.getAsURL(key, defaultValue);
}

/** A configured record replaces the default as a whole. */
// @__NO_SIDE_EFFECTS__
export function readJson<T>(key: string, defaultValue: T): T {
  return features.getAsJSON(key, defaultValue);
}

// @__NO_SIDE_EFFECTS__
export function readOneOf<T extends string>(key: string, allowed: readonly T[], defaultValue: T): T {
  return features.getAsEnum(key, allowed, defaultValue) ?? defaultValue;
}

// @__NO_SIDE_EFFECTS__
export function readList(key: string, defaultValue: readonly string[] = []): readonly string[] {
  return features.getAsArray(key, defaultValue);
}

// @__NO_SIDE_EFFECTS__
export function readIntegers(key: string, defaultValue: readonly number[]): readonly number[] {
  return features.getAsTypedArray(key, features.Int, defaultValue);
}

/** An empty pattern would match everything, so it counts as none. */
// @__NO_SIDE_EFFECTS__
export function readRegExp(key: string, defaultValue: RegExp): RegExp {
  return (features.getAsString(key) && features.getAsRegExp(key, defaultValue)) || defaultValue;
}
