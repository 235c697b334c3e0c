import { isPlainObject } from '@/foundation/guards';

type Fields = Record<string, unknown>;

/**
 * Later records win; only records that both sides have are merged. Everything else is taken over as it is, never
 * walked through: what callers attach to a statistic may be large or refer to itself.
 */
export function mergeRecords(...records: readonly Fields[]): Fields {
  const merged: Fields = {};
  for (const record of records) {
    for (const [name, value] of Object.entries(record)) {
      const earlier = merged[name];
      merged[name] = isPlainObject(earlier) && isPlainObject(value) ? mergeRecords(earlier, value) : value;
    }
  }
  return merged;
}
