import type { ArrayMerge } from '@/foundation/plain-data';

/** What becomes of two lists that meet in a deep merge. */
export const ARRAY_MERGE_STRATEGIES = {
  'concat-end': (target, source) => [...target, ...source],
  'concat-start': (target, source) => [...source, ...target],
  replace: (_target, source) => source,
} as const satisfies Record<string, ArrayMerge>;
