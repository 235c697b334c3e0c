export { capitalize } from './capitalize';
export { type ArrayMerge, type DeepMergeOptions, deepMerge, deepMergeAll } from './deep-merge';
export { type HttpClientErrorLike, isCancel, isHttpClientError } from './http-client-marks';
export { isInIframe } from './is-in-iframe';
export { matchesShape, type Shape } from './matches-shape';
export { noop } from './noop';
export { resolveValue, tryOr, type ValueOrGetter } from './resolve-value';
export { safeJsonParse, safeJsonStringify } from './safe-json';
export { DAY_MS, HOUR_MS, SECOND_MS } from './time-constants';
export { createTransliterator, type TransliteratorOptions } from './transliterator';
export {
  hasKey,
  hasKeys,
  isArray,
  isBoolean,
  isError,
  isFunction,
  isNumber,
  isObject,
  isPlainObject,
  isPromiseLike,
  isString,
  isTruthy,
} from './type-guards';
export { uniqueArray } from './unique-array';
