import { isBoolean, isNumber, isObject, isString } from '@/foundation/guards';

export type FlatParams = Record<string, string | number | boolean>;

/** One level for the native analytics: `{ dwh: { source: 'menu' } }` becomes `{ dwh_source: 'menu' }`. */
export function flattenParams(params: object): FlatParams {
  const flat: FlatParams = {};
  // Statistics of failures carry what failed, and that may hold itself.
  addFields(params, '', [], flat);
  return flat;
}

function addFields(record: object, prefix: string, outer: readonly object[], flat: FlatParams): void {
  const path = [...outer, record];
  for (const [name, value] of Object.entries(record)) {
    if (isString(value) || isNumber(value) || isBoolean(value)) flat[prefix + name] = value;
    else if (isObject(value) && typeof value !== 'function' && !path.includes(value)) {
      addFields(value, `${prefix}${name}_`, path, flat);
    }
  }
}
