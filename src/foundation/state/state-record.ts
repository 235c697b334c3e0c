import { isObject, isPlainObject } from '@/foundation/guards';
import { differs } from '../models/comparison/differs';

type Fields = Record<string, unknown>;

/** Lists and records are copied, so that a change in place leaves the defaults alone; any other object is shared. */
export function copyDefaults(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(copyDefaults);
  if (!isPlainObject(value)) return value;
  return Object.fromEntries(Object.entries(value).map(([key, entry]) => [key, copyDefaults(entry)]));
}

/**
 * Writes the values that differ into the record and tells whether there were any. A field whose default is a record
 * with fields stays the same object and takes them one by one.
 */
export function mergeFields(record: Fields, values: object, defaults: Fields): boolean {
  let hasChanged = false;
  for (const [key, value] of Object.entries(values)) {
    const inner = defaults[key];
    if (isPlainObject(inner) && Object.keys(inner).length > 0) {
      if (isObject(value) && mergeFields(record[key] as Fields, value, inner)) hasChanged = true;
    } else if (differs(record[key], value)) {
      record[key] = value;
      hasChanged = true;
    }
  }
  return hasChanged;
}
