export { type ArrayMerge, deepMerge, deepMergeAll } from './deep-merge';
export { omitTypename } from './omit-typename';
export { safeJsonParse, safeJsonStringify } from './safe-json';
export { uniqueArray } from './unique-array';
