import { resolveValue, type ValueOrGetter } from '@/foundation/functions';

/** Reads a setting that may be given as a value or as a function that makes it, at once or later. */
export async function resolveAsyncValue<T>(valueOrGetter: ValueOrGetter<T | Promise<T>>): Promise<T> {
  return resolveValue(valueOrGetter);
}
