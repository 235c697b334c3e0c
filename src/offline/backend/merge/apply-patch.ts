import { deepMerge } from '@/foundation/plain-data';
import { ARRAY_MERGE_STRATEGIES } from './array-merge-strategies';

/** One change of a record: a function, or members to merge into it; their lists take the place of its own. */
export function applyPatch<R extends object>(record: R, patch: ((record: R) => R) | object): R {
  if (typeof patch === 'function') return patch(record);
  return deepMerge(record, patch, { arrayMerge: ARRAY_MERGE_STRATEGIES.replace });
}
