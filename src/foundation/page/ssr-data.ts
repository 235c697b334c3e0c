/*
 * Reads a JSON record from the text of a page element and reports failure in the result instead of
 * throwing. `readElement` throws for each unusable state, and `getSsrData` turns that into an
 * `error` beside empty `data`. Only successes enter the map that calls share.
 */
import { toError } from '@/foundation/errors';
import { isPlainObject } from '@/foundation/guards';

export interface SsrDataResult {
  data: Record<string, unknown>;
  error: Error | null;
}

const successes = new Map<string, SsrDataResult>();

/** "Object", "Array", "Null" … */
function getTypeTag(value: unknown): string {
  // For null, '[object Null]' loses its first 8 characters and the closing bracket, which leaves
  // 'Null'.
  return Object.prototype.toString.call(value).slice('[object '.length, -1);
}

function readElement(id: string): Record<string, unknown> {
  const element = document.getElementById(id);
  if (!element) throw new Error(`SSR Data element '#${id}' is not found`);
  const text = element.textContent?.trim();
  if (!text) throw new Error(`SSR Data element '#${id}' is empty`);
  const data: unknown = JSON.parse(text);
  if (!isPlainObject(data)) throw new Error(`SSR Data is not Object ('${getTypeTag(data)}', '#${id}')`);
  return data;
}

/** The record that the page server wrote into the element. Failures are not kept: the next call reads again. */
export function getSsrData(id: string, isCached = true): SsrDataResult {
  const known = isCached ? successes.get(id) : undefined;
  // Callers with the same id share this one object, so a change to its `data` reaches them all.
  if (known) return known;
  try {
    const result: SsrDataResult = { data: readElement(id), error: null };
    // Stored even when `isCached` is false, so a forced read also renews what later cached calls
    // get.
    successes.set(id, result);
    return result;
  } catch (error) {
    return { data: {}, error: toError(error) };
  }
}
