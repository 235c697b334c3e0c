export { type ArrayMerge, deepMerge, deepMergeAll } from './deep-merge';
export type { EveryMember, ListName } from './every-member';
export { mergeList } from './merge-list';
export { omitTypename } from './omit-typename';
export { safeJsonParse, safeJsonStringify } from './safe-json';
export { uniqueArray } from './unique-array';
