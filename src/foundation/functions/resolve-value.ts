export type ValueOrGetter<T, A extends unknown[] = []> = T | ((...args: A) => T);

function isGetter<T, A extends unknown[]>(value: ValueOrGetter<T, A>): value is (...args: A) => T {
  return typeof value === 'function';
}

/** Reads an option that may be given as a value or as a function that makes it. */
export function resolveValue<T, A extends unknown[]>(valueOrGetter: ValueOrGetter<T, A>, ...args: A): T {
  return isGetter(valueOrGetter) ? valueOrGetter(...args) : valueOrGetter;
}

/** The operation's result, or the fallback (which may look at the error) when it throws. */
export function tryOr<T, F>(operation: () => T, fallback: ValueOrGetter<F, [unknown]>): T | F {
  try {
    return operation();
  } catch (error) {
    return resolveValue(fallback, error);
  }
}
