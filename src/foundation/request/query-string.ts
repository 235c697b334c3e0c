import { isArray, isObject, isString } from '@/foundation/guards';

function decode(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    // Old pages wrote single characters as "%u0416" or in Latin-1.
    return text.replace(/%u([\da-f]{4})|%([\da-f]{2})/gi, (_match, wide?: string, narrow?: string) =>
      String.fromCharCode(Number.parseInt(wide ?? narrow ?? '', 16)),
    );
  }
}

export type QueryRecord = Record<string, unknown>;

/** Reads a query text; a name that stands several times gives a list. A record stays as it is. */
export function parseQueryString(value: string | QueryRecord | null | undefined): QueryRecord {
  if (value === null || value === undefined) return {};
  if (!isString(value)) return value;
  const values = new Map<string, string[]>();
  for (const piece of value
    .replace(/^[?#&]+/, '')
    .trim()
    .split('&')) {
    const [rawName = ''] = piece.split('=', 1);
    const name = rawName.replace(/\[\]/g, '');
    if (!name) continue;
    const known = values.get(name) ?? [];
    values.set(name, [...known, decode(piece.slice(rawName.length + 1))]);
  }
  return Object.fromEntries([...values].map(([name, texts]) => [name, texts.length > 1 ? texts : texts[0]]));
}

function writeMember(name: string, nesting: string, value: unknown): string[] {
  if (isObject(value)) {
    return Object.entries(value).flatMap(([key, member]) =>
      writeMember(name, `${nesting}[${isArray(value) ? '' : encodeURIComponent(key)}]`, member),
    );
  }
  const path = encodeURIComponent(name) + nesting;
  const isEmpty = value === null || value === undefined || value === '';
  return [isEmpty ? path : `${path}=${encodeURIComponent(String(value))}`];
}

/** Writes nested records and lists as "a[b]=1&c[]=1&c[]=2"; a text stays as it is. */
export function stringify(value: string | object | null | undefined): string {
  if (value === null || value === undefined) return '';
  if (isString(value)) return value;
  return Object.entries(value)
    .flatMap(([name, member]) => writeMember(name, '', member))
    .join('&');
}
