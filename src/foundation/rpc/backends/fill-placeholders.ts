import { hasKey } from '@/foundation/guards';

/** Scheme, host and port, which no placeholder may touch; the path; the query and the fragment. */
const ADDRESS = /^((?:[a-z][a-z\d+.-]*:)?\/\/[^/?#]*)?([^?#]*)(.*)$/is;
const PLACEHOLDER = /:([^/]+)|\{([^{}/]+)\}/g;

/** Values come from anywhere, an invitation's uid for example: each must stay one segment of the path. */
export function encodeSegment(value: unknown): string {
  if (value === undefined || value === null) return '';
  const text = String(value);
  // Browsers read "%2E%2E" like "..", one level up; the second escape makes it an ordinary name again.
  if (text === '.' || text === '..') return text.replace(/\./g, '%252E');
  return encodeURIComponent(text);
}

/** Fills ":name" and "{name}" in the path of an address; a name without a value becomes empty. */
export function fillPlaceholders(url: string, data: object | null | undefined): string {
  const [, origin = '', path = '', rest = ''] = ADDRESS.exec(url) ?? [];
  const filled = path.replace(PLACEHOLDER, (_match, afterColon?: string, inBraces?: string) => {
    const name = afterColon ?? inBraces ?? '';
    return hasKey(data, name) ? encodeSegment(data[name]) : '';
  });
  return origin + filled + rest;
}
