import { type ArrayMerge, deepMerge } from '@/foundation/plain-data';

/** What becomes of two lists that meet in a deep merge. */
const ARRAY_MERGE_STRATEGIES = {
  'concat-end': (target, source) => [...target, ...source],
  'concat-start': (target, source) => [...source, ...target],
  replace: (_target, source) => source,
} as const satisfies Record<string, ArrayMerge>;

/** One change of a record: a function, or members to merge into it; their lists take the place of its own. */
export function applyPatch<R extends object>(record: R, patch: ((record: R) => R) | object): R {
  if (typeof patch === 'function') return patch(record);
  return deepMerge(record, patch, { arrayMerge: ARRAY_MERGE_STRATEGIES.replace });
}
