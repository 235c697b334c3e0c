import { isObject, isPlainObject } from '@/foundation/guards';

/** A member by its dotted path; nothing when a step on the way is missing. */
export function getByPath(record: unknown, path: string): unknown {
  if (!path.includes('.')) return isObject(record) ? record[path] : undefined;
  let value = record;
  for (const step of path.split('.')) {
    if (!isObject(value)) return undefined;
    value = value[step];
  }
  return value;
}

/** Writes into the record; steps on the way that are no records are replaced by new ones. */
export function setByPath(record: Record<string, unknown>, path: string, value: unknown): void {
  const steps = path.split('.');
  const last = steps.pop() ?? '';
  let target = record;
  for (const step of steps) {
    const next = target[step];
    if (isPlainObject(next)) {
      target = next;
    } else {
      const created: Record<string, unknown> = {};
      target[step] = created;
      target = created;
    }
  }
  target[last] = value;
}

/** A copy without the members; what they do not touch is shared with the record. */
export function omitPaths(record: object, paths: readonly string[]): Record<string, unknown> {
  const copy: Record<string, unknown> = { ...record };
  for (const path of paths) {
    const [first = '', ...rest] = path.split('.');
    if (rest.length === 0) {
      delete copy[first];
    } else {
      const inner = copy[first];
      if (isObject(inner)) copy[first] = omitPaths(inner, [rest.join('.')]);
    }
  }
  return copy;
}
