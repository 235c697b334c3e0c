export { type HttpClientErrorLike, isCancel, isHttpClientError } from './http-client-marks';
export { matchesShape, type Shape } from './matches-shape';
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
