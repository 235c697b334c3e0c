import { type ListedClass, ModelList } from '../lists/list';
import { isModel, type ListedModel } from '../model-core';
import { isPlainObject } from '../objects/plain-object';

export type NestedContainer =
  | { kind: 'model'; Model: ListedClass<ListedModel> }
  | { kind: 'model.list'; Model: ListedClass<ListedModel>; List: typeof ModelList };

/** A path whose value is not simply replaced: a record merged key by key, a nested model or a nested list. */
type Container = { kind: 'set' } | NestedContainer;

/** The containers among the defaults; all keys are paths joined with dots. */
export interface Scheme {
  containers: ReadonlyMap<string, Container>;
  nested: readonly (readonly [path: string, container: NestedContainer])[];
}

export function buildScheme(defaults: object): Scheme {
  const containers = new Map<string, Container>();
  const nested: [string, NestedContainer][] = [];
  walkDefaults(defaults, '', (path, _value, container) => {
    if (!container) return;
    containers.set(path, container);
    if (container.kind !== 'set') nested.push([path, container]);
  });
  return { containers, nested };
}

/** The type of each path. Only containers are treated in a way of their own, the other types are for information. */
export function listTypes(defaults: object): Record<string, string> {
  const types: Record<string, string> = {};
  walkDefaults(defaults, '', (path, value, container) => {
    types[path] = container?.kind ?? getTypeTag(value);
  });
  return types;
}

function walkDefaults(
  record: object,
  prefix: string,
  visit: (path: string, value: unknown, container: Container | undefined) => void,
): void {
  for (const [key, value] of Object.entries(record)) {
    const path = prefix + key;
    const container = toContainer(value);
    visit(path, value, container);
    if (container?.kind === 'set') walkDefaults(value, `${path}.`, visit);
  }
}

function toContainer(value: unknown): Container | undefined {
  if (typeof value !== 'object' || value === null) return undefined;
  if (isModel(value)) return { kind: 'model', Model: value.constructor as ListedClass<ListedModel> };
  if (value instanceof ModelList) {
    return { kind: 'model.list', Model: value.Model, List: value.constructor as typeof ModelList };
  }
  return isPlainObject(value) && Object.keys(value).length > 0 ? { kind: 'set' } : undefined;
}

function getTypeTag(value: unknown): string {
  return Array.isArray(value) ? 'array' : Object.prototype.toString.call(value).slice(8, -1).toLowerCase();
}
