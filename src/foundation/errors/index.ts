export { isHttpClientError } from '@/foundation/guards';
export { isAbortError } from './abort-error';
export { AbortedByController } from './aborted-by-controller';
export {
  isAuthError,
  isNoAuthMessage,
  isTokenErrorResponse,
  isTokenErrorResult,
  type RestResultLike,
} from './auth-errors';
export { CoreError, type CoreErrorOptions } from './core-error';
export { defineErrorJson } from './define-error-json';
export { type GraphqlClientErrorLike, isGraphqlClientError } from './graphql-client-error';
export {
  getOperationName,
  hasResultErrors,
  isMutationDocument,
  isMutationOperation,
  withAbortSignal,
} from './graphql-operations';
export {
  isHttpNetworkError,
  isHttpResponse,
  isNetworkError,
  isTimeoutError,
  markNetworkError,
  markTimeoutError,
  NO_NETWORK_STATUS,
} from './network-errors';
export { type ErrorResult, errorResult, type OkResult, okResult, type Result } from './result';
export { toError } from './to-error';
