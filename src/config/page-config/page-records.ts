import { isObject } from '@/foundation/guards';
import { getPageGlobal } from '@/foundation/page';

/**
 * A record that the page's own document puts on the global scope. The document is built together with this code,
 * so its fields are trusted; that the record exists is not, because workers and tests have no document.
 */
export function getPageRecord<T extends object>(name: string): T | undefined {
  const record = getPageGlobal(name);
  return isObject(record) ? (record as T) : undefined;
}
