import { isArray, isObject } from '@/foundation/guards';

/**
 * The last characters of the value's JSON text, at least so many. Begins at the end, because the text of a month of
 * events takes longer than everything else that is done with the answer.
 */
export function getJsonTail(value: unknown, length: number): string {
  if (!isObject(value)) return JSON.stringify(value) ?? '';
  const isList = isArray(value);
  const keys = Object.keys(value);
  let tail = isList ? ']' : '}';
  for (let index = keys.length - 1; index >= 0; index -= 1) {
    if (tail.length >= length) return tail;
    const key = keys[index] ?? '';
    const text = getJsonTail(value[key], length - tail.length);
    const comma = index < keys.length - 1 ? ',' : '';
    tail = `${isList ? '' : `${JSON.stringify(key)}:`}${text}${comma}${tail}`;
  }
  return `${isList ? '[' : '{'}${tail}`;
}
