type AnyFunction = (...args: unknown[]) => unknown;

/** Records, lists and functions: whatever can have members. */
export function isObject(value: unknown): value is Record<PropertyKey, unknown> {
  return Boolean(value) && (typeof value === 'object' || typeof value === 'function');
}

/** A record written as a literal (or without a prototype), not an instance of anything. */
export function isPlainObject(value: unknown): value is Record<string, unknown> {
  if (!isObject(value)) return false;
  const prototype: unknown = Object.getPrototypeOf(value);
  return prototype === Object.prototype || prototype === null;
}

export function isArray(value: unknown): value is unknown[] {
  return Array.isArray(value);
}

export function isString(value: unknown): value is string {
  return typeof value === 'string';
}

/** Infinities count as numbers, NaN does not. */
export function isNumber(value: unknown): value is number {
  return typeof value === 'number' && !Number.isNaN(value);
}

export function isBoolean(value: unknown): value is boolean {
  return typeof value === 'boolean';
}

export function isFunction(value: unknown): value is AnyFunction {
  return typeof value === 'function';
}

export function isError(value: unknown): value is Error {
  return value instanceof Error;
}

/** Any library's promise, and whatever else can be awaited. The type of its result is the caller's word. */
export function isPromiseLike<T = unknown>(value: unknown): value is PromiseLike<T> {
  return hasKey(value, 'then') && isFunction(value.then);
}

type Falsy = false | 0 | 0n | '' | null | undefined;

export function isTruthy<T>(value: T): value is Exclude<T, Falsy> {
  return Boolean(value);
}

/** Inherited members count too, so that getters of class instances are found. */
export function hasKey<K extends PropertyKey>(value: unknown, key: K): value is Record<K, unknown> {
  return isObject(value) && key in value;
}

export function hasKeys<K extends PropertyKey>(value: unknown, ...keys: K[]): value is Record<K, unknown> {
  return isObject(value) && keys.every((key) => key in value);
}

/** For values that nobody has checked: what is no object has no members. */
export function getMember(value: unknown, key: PropertyKey): unknown {
  return hasKey(value, key) ? value[key] : undefined;
}

/** The member if it is a text, else an empty one. */
export function getMemberText(value: unknown, key: PropertyKey): string {
  const member = getMember(value, key);
  return isString(member) ? member : '';
}

export function isDateText(value: unknown): value is string {
  return isString(value) && !Number.isNaN(Date.parse(value));
}
