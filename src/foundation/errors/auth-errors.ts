import { hasKey, hasKeys, isArray, isHttpClientError, isString } from '@/foundation/guards';
import { isGraphqlClientError } from './graphql-client-error';

const REFUSED_TOKEN = /token_invalid|no_auth/;

/** What the REST proxy gives: either a response or the error that took its place. */
export interface RestResultLike {
  ok: boolean;
  response?: { data?: unknown } | null;
  error?: unknown;
}

function isDeniedStatus(status: unknown): boolean {
  return status === 401 || status === 403;
}

export function isNoAuthMessage(text: string): boolean {
  return REFUSED_TOKEN.test(text);
}

function hasAuthGraphqlErrors(errors: unknown): boolean {
  return (
    isArray(errors) &&
    errors.some(
      (error) => hasKey(error, 'message') && isString(error.message) && isNoAuthMessage(error.message),
    )
  );
}

function hasAuthErrorsInData(data: unknown): boolean {
  return hasKey(data, 'errors') && hasAuthGraphqlErrors(data.errors);
}

/** The API may answer with status 200 and the refusal inside. */
function isDeniedEnvelope(value: unknown): boolean {
  return hasKeys(value, 'status', 'body') && isDeniedStatus(value.status);
}

function isHttpAuthError(value: unknown): boolean {
  if (!isHttpClientError(value)) return false;
  return isDeniedStatus(value.response?.status) || hasAuthErrorsInData(value.response?.data);
}

export function isAuthError(value: unknown): boolean {
  return (
    isHttpAuthError(value) ||
    (isGraphqlClientError(value) && hasAuthGraphqlErrors(value.graphQLErrors)) ||
    isDeniedEnvelope(value)
  );
}

/** For GraphQL calls over the REST proxy: a completed answer counts as refused when its errors say so. */
export function isTokenErrorResult({ ok, response, error }: RestResultLike): boolean {
  return ok ? hasAuthErrorsInData(response?.data) : isHttpAuthError(error);
}

export function isTokenErrorResponse({ response, error }: RestResultLike): boolean {
  return isHttpAuthError(error) || isDeniedEnvelope(response?.data);
}
