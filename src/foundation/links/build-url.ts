import { isObject } from '@/foundation/guards';

function isEmpty(value: unknown): value is '' | null | undefined {
  return value === '' || value === null || value === undefined;
}

function writeValue(value: unknown): string {
  if (value instanceof Date) return value.toISOString();
  return isObject(value) ? JSON.stringify(value) : String(value);
}

/** Appends the parameters that have a value; keys are written as they are. */
export function buildUrl(base: string, params: Readonly<Record<string, unknown>> = {}): string {
  const query = Object.entries(params)
    .filter(([, value]) => !isEmpty(value))
    .map(([key, value]) => `${key}=${encodeURIComponent(writeValue(value))}`)
    .join('&');
  return query ? `${base}?${query}` : base;
}

/** A copy without empty entries, for whatever would write "null" or "undefined" into an address. */
export function compactParams<V>(params: Readonly<Record<string, V | null | undefined>>): Record<string, V> {
  const compact: Record<string, V> = {};
  for (const [key, value] of Object.entries(params)) {
    if (!isEmpty(value)) compact[key] = value;
  }
  return compact;
}
