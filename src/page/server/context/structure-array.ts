import { isPlainObject } from '@/foundation/guards';
import { parvoGet } from './accessors';
import type { ContextData } from './engine';

export interface StructureArrayConfig<Raw extends object, Item> {
  arrayName: string;
  /** An item with any values: its fields say which variables to read. */
  scheme: Raw;
  validate?: (item: Raw) => boolean;
  transform?: (item: Raw) => Item;
}

/** A list that the engine keeps as single variables: "Helpers_Items", "Helpers_1_index", "Helpers_1_count_show". */
export function getStructureArray<Raw extends object, Item = Raw>(
  data: ContextData,
  { arrayName, scheme, validate, transform }: StructureArrayConfig<Raw, Item>,
): { data?: (Item | Raw)[]; error?: Error } {
  const count = Number(parvoGet(data, `${arrayName}_Items`));
  if (Number.isNaN(count)) return { error: new Error(`No length for parvo array: ${arrayName}`) };
  const items: (Item | Raw)[] = [];
  for (let index = 1; index <= count; index += 1) {
    const item = { ...scheme, ...readFields(data, `${arrayName}_${index}`, scheme) };
    if (validate && !validate(item)) {
      return { error: new Error(`Invalid value in parvo array: ${arrayName} at index ${index}`) };
    }
    items.push(transform ? transform(item) : item);
  }
  return { data: items };
}

function readFields(data: ContextData, prefix: string, scheme: object): Record<string, unknown> {
  return Object.fromEntries(
    Object.entries(scheme).map(([field, shape]) => {
      const name = `${prefix}_${field}`;
      return [field, isPlainObject(shape) ? readFields(data, name, shape) : parvoGet(data, name)];
    }),
  );
}
