import { isArray, isObject } from '@/foundation/guards';
import { cleanValue, defaultLogCleaners } from '@/foundation/log-cleaners';

/**
 * The last characters of the value's JSON text, at least so many. Begins at the end, because the text of a month of
 * events takes longer than everything else that is done with the answer. What no log may hold is cut here already: the
 * log would not know it without its name, and that may lie before the end.
 */
export function getJsonTail(value: unknown, length: number): string {
  if (!isObject(value)) return JSON.stringify(value) ?? '';
  const isList = isArray(value);
  const keys = Object.keys(value);
  let tail = isList ? ']' : '}';
  for (let index = keys.length - 1; index >= 0; index -= 1) {
    if (tail.length >= length) return tail;
    const key = keys[index] ?? '';
    const member = value[key];
    const cleaned = isObject(member) ? member : cleanValue(member, defaultLogCleaners, [key]);
    const text = getJsonTail(cleaned, length - tail.length);
    const comma = index < keys.length - 1 ? ',' : '';
    tail = `${isList ? '' : `${JSON.stringify(key)}:`}${text}${comma}${tail}`;
  }
  return `${isList ? '[' : '{'}${tail}`;
}
