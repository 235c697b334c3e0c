import { resolveValue, tryOr, type ValueOrGetter } from '@/foundation/functions';

export function safeJsonParse(text: string, fallback: ValueOrGetter<unknown, [unknown]>): unknown {
  return tryOr((): unknown => JSON.parse(text), fallback);
}

/**
 * Gives nothing for a value without a JSON form (a function, `undefined`). A value that cannot be written,
 * such as a cycle, gives the fallback: the empty text unless another one is passed, `undefined` included.
 */
export function safeJsonStringify(value: unknown): string | undefined;
export function safeJsonStringify<F>(
  value: unknown,
  fallback: ValueOrGetter<F, [unknown]>,
): string | undefined | F;
export function safeJsonStringify(
  value: unknown,
  ...rest: [] | [ValueOrGetter<unknown, [unknown]>]
): unknown {
  return tryOr(
    (): unknown => JSON.stringify(value),
    (error: unknown) => (rest.length === 0 ? '' : resolveValue(rest[0], error)),
  );
}
