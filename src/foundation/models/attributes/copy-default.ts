import { ModelList } from '../lists/list';
import { isModel, type ListedModel } from '../model-core';
import { isPlainObject } from '../objects/plain-object';

/** A deep copy of lists and records. Models become plain data; a date or another instance stays the same one. */
export function copyDefault(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(copyDefault);
  if (isPlainObject(value)) return mapFields(value, copyDefault);
  return isModel(value) || value instanceof ModelList ? (value as ListedModel).toJSON() : value;
}

/** A deep plain copy of anything; what has a `toJSON` of its own appears in that form. */
export function toPlain(value: unknown): unknown {
  if (typeof value !== 'object' || value === null) return value;
  if ('toJSON' in value && typeof value.toJSON === 'function') return value.toJSON();
  return Array.isArray(value) ? value.map(toPlain) : mapFields(value, toPlain);
}

function mapFields(record: object, convert: (value: unknown) => unknown): Record<string, unknown> {
  return Object.fromEntries(Object.entries(record).map(([key, value]) => [key, convert(value)]));
}
