import deepmerge from 'deepmerge';

export type ArrayMerge = (
  target: unknown[],
  source: unknown[],
  options?: deepmerge.ArrayMergeOptions,
) => unknown[];

export interface DeepMergeOptions {
  /** How two lists become one; without it the source's items follow the target's. */
  arrayMerge?: ArrayMerge;
  /** What fails this test is taken as it is, and not copied. */
  isMergeableObject?: (value: object) => boolean;
}

/** A new record: nested records are merged member by member, of anything else the source's value wins. */
export function deepMerge<T extends object, S extends object>(
  target: T,
  source: S,
  options?: DeepMergeOptions,
): T & S {
  return deepmerge<T, S>(target, source, options);
}

/** Merges from left to right: later records win. */
export function deepMergeAll<T extends object>(
  records: readonly Partial<T>[],
  options?: DeepMergeOptions,
): T {
  return deepmerge.all<T>([...records], options);
}
