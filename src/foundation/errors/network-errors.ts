import { hasKey, hasKeys, isHttpClientError, isObject } from '@/foundation/guards';
import { isGraphqlClientError } from './graphql-client-error';

const NETWORK_ERROR_MARK = Symbol('CUSTOM_NETWORK_ERROR');
const TIMEOUT_ERROR_MARK = Symbol('CUSTOM_NETWORK_TIMEOUT_ERROR');

/** An answer with this status never came from our servers: something on the way had no network. */
export const NO_NETWORK_STATUS = 591;

export interface HttpResponseLike {
  config: unknown;
  status: unknown;
  data: unknown;
  statusText: unknown;
  headers: unknown;
}

export function isHttpResponse(value: unknown): value is HttpResponseLike {
  return hasKeys(value, 'config', 'status', 'data', 'statusText', 'headers');
}

/** @public */
export const isObjectLike = isObject;

export function isHttpNetworkError(value: unknown): boolean {
  if (!isHttpClientError(value)) return false;
  return (
    value.code === '0' || value.message === 'Network Error' || value.response?.status === NO_NETWORK_STATUS
  );
}

export function isNetworkError(value: unknown): boolean {
  if (hasKey(value, NETWORK_ERROR_MARK) && value[NETWORK_ERROR_MARK] === true) return true;
  if (isGraphqlClientError(value)) {
    // Its links mostly send through our HTTP client, and pass on that one's failures.
    if (value.message === 'Network Error' || isHttpNetworkError(value.networkError)) return true;
    if (hasKey(value.networkError, 'statusCode') && value.networkError.statusCode === NO_NETWORK_STATUS)
      return true;
  }
  return isHttpNetworkError(value);
}

export function isTimeoutError(value: unknown): boolean {
  if (hasKey(value, TIMEOUT_ERROR_MARK) && value[TIMEOUT_ERROR_MARK] === true) return true;
  return isGraphqlClientError(value) && value.message === 'timeout exceeded';
}

function setMark<T>(error: T, mark: symbol, flag: boolean): T {
  // Unlike an assignment, this leaves a frozen error alone instead of throwing.
  if (isObject(error)) Reflect.set(error, mark, flag);
  return error;
}

/** For a service that wraps a lower error in its own: the verdict on the lower one goes with the new one. */
export function markNetworkError<T>(error: T, flag: boolean): T {
  return setMark(error, NETWORK_ERROR_MARK, flag);
}

export function markTimeoutError<T>(error: T, flag: boolean): T {
  return setMark(error, TIMEOUT_ERROR_MARK, flag);
}
