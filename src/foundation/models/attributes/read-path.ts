import { ModelList } from '../lists/list';
import type { Attributes } from '../model-core';
import { hasOwn } from '../objects/has-own';

/** The value of a path such as "title", "owner.name" or "items.0.title"; undefined where a step is missing. */
export function readPath(attributes: Attributes, path: string): unknown {
  // A key may hold dots itself.
  if (hasOwn(attributes, path)) return attributes[path];
  return path.includes('.') ? readKeys(attributes, path.split('.')) : undefined;
}

export function readKeys(attributes: Attributes, keys: readonly string[]): unknown {
  let step: unknown = attributes;
  for (let index = 0; index < keys.length; index++) {
    if (typeof step !== 'object' || step === null) return undefined;
    // Models and accessors read the rest themselves; a list is read by its slots.
    if (index > 0 && isReader(step)) return step.get(keys.slice(index).join('.'));
    step = Reflect.get(step, keys[index] ?? '');
  }
  return step;
}

function isReader(step: object): step is { get(path: string): unknown } {
  return !(step instanceof ModelList) && 'get' in step && typeof step.get === 'function';
}
