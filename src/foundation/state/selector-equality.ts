/**
 * Whether a selector's new result says the same as the one before. Records and dates are compared by content;
 * lists, maps and sets equal only themselves, because looking through them at every change would cost more than
 * drawing.
 */
export function isSameSelection(previous: unknown, next: unknown): boolean {
  if (previous === next) return true;
  if (previous === null || previous === undefined || next === null || next === undefined) return false;
  if (typeof previous !== typeof next) return false;
  if (typeof next === 'function') return true;
  if (typeof previous !== 'object' || typeof next !== 'object') return false;
  if (isCollection(previous) || isCollection(next)) return false;
  if (previous instanceof Date || next instanceof Date) {
    return previous instanceof Date && next instanceof Date && previous.getTime() === next.getTime();
  }
  const keys = Object.keys(next);
  return (
    keys.length === Object.keys(previous).length &&
    keys.every((key) => isSameSelection(Reflect.get(previous, key), Reflect.get(next, key)))
  );
}

function isCollection(value: object): boolean {
  return Array.isArray(value) || value instanceof Map || value instanceof Set;
}
