export { isCancel, isHttpClientError } from './http-client-marks';
export { listOf, matchesShape, type Shape } from './matches-shape';
export {
  getMember,
  getMemberText,
  hasKey,
  hasKeys,
  isArray,
  isBoolean,
  isDateText,
  isError,
  isFunction,
  isNumber,
  isObject,
  isPlainObject,
  isPromiseLike,
  isString,
  isTruthy,
} from './type-guards';
