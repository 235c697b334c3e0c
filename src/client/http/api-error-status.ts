import {
  type GraphqlClientErrorLike,
  isAuthError,
  isGraphqlClientError,
  isHttpClientError,
} from '@/foundation/errors';
import { getMember, hasKey, isArray, isNumber, isString } from '@/foundation/guards';

/** The API tells in an error's type what went wrong; the status of the HTTP answer does not. */
export const API_ERROR_STATUS: Readonly<Record<string, number>> = {
  ok: 200,
  unprocessable_entity: 422,
  invalid: 400,
  forbidden: 403,
  not_found: 404,
  format: 400,
  unauthorized: 401,
  raw_gql: 400,
  partial_update: 400,
  user_not_exists: 404,
  unimplemented_method_error: 400,
  already_exists: 400,
  see_other: 400,
  canceled: 500,
  internal: 500,
  unknown: 500,
  no_fallback: 500,
  panic: 500,
};

const DEFAULT_STATUS = 400;
/** Nobody has answered. */
const NO_STATUS = 0;
const DENIED_STATUS = 401;

interface ApiAnswer {
  status?: unknown;
  data?: unknown;
}

function getTypeStatus(error: unknown): number | undefined {
  const extensions = getMember(error, 'extensions');
  const type = getMember(extensions, 'type');
  return isString(type) && Object.keys(API_ERROR_STATUS).includes(type) ? API_ERROR_STATUS[type] : undefined;
}

function getHighestStatus(errors: unknown): number | undefined {
  const statuses = isArray(errors) ? errors.map(getTypeStatus).filter(isNumber) : [];
  return statuses.length > 0 ? Math.max(...statuses) : undefined;
}

function getStatusInData(data: unknown): number | undefined {
  return hasKey(data, 'errors') ? getHighestStatus(data.errors) : undefined;
}

export function getResponseStatus({ status, data }: ApiAnswer): number {
  return getStatusInData(data) ?? (isNumber(status) ? status : DEFAULT_STATUS);
}

/** The answer with which the transport failed, as the HTTP client or the GraphQL client's own link tells it. */
function getFailedAnswer(networkError: unknown): ApiAnswer | undefined {
  if (isHttpClientError(networkError)) return networkError.response;
  if (!hasKey(networkError, 'statusCode')) return undefined;
  return {
    status: networkError.statusCode,
    data: hasKey(networkError, 'result') ? networkError.result : null,
  };
}

function getGraphqlErrorStatus({ graphQLErrors, networkError }: GraphqlClientErrorLike): number {
  const status = getHighestStatus(graphQLErrors);
  if (status !== undefined || !networkError) return status ?? DEFAULT_STATUS;
  const answer = getFailedAnswer(networkError);
  if (answer) return getResponseStatus(answer);
  // Whoever refuses the token has answered, be it a page in between that dislikes the text.
  return isAuthError(getMember(networkError, 'cause')) ? DENIED_STATUS : NO_STATUS;
}

/** 0 when a GraphQL request got no answer: neither its sender's fault nor the server's. */
export function getErrorStatus(error: unknown): number {
  if (isGraphqlClientError(error)) return getGraphqlErrorStatus(error);
  const status = isHttpClientError(error) ? error.response?.status : undefined;
  return status ?? DEFAULT_STATUS;
}

export function isServerErrorStatus(status: number | null | undefined): boolean {
  return isNumber(status) && status >= 500;
}

export function isClientErrorStatus(status: number | null | undefined): boolean {
  return isNumber(status) && status >= 400 && status < 500;
}

/** A broken address, no access, nothing there: trying again would not help. Other failures say nothing about what was asked for. */
export function isRefusalStatus(status: number): boolean {
  return [400, 403, 404].includes(status);
}

export function isServerError(error: unknown): boolean {
  return isServerErrorStatus(getErrorStatus(error));
}

/** The types by which the API itself has named what went wrong; none when somebody in between has answered. */
function getApiErrorTypes({ graphQLErrors, networkError }: GraphqlClientErrorLike): string[] {
  const inAnswer = getMember(getFailedAnswer(networkError)?.data, 'errors');
  return [graphQLErrors, inAnswer]
    .flatMap((errors) => (isArray(errors) ? errors : []))
    .map((error) => getMember(getMember(error, 'extensions'), 'type'))
    .filter(isString);
}

/** These say something of whoever asks, not of the operation. */
const USER_TYPES = ['unauthorized', 'user_not_exists'];

/**
 * The type for which the API refuses a GraphQL operation for good. Nothing after any other failure, such as a broken
 * server, an old token, a lost answer or a foreign page with whatever status: the same may succeed later.
 */
export function getRefusalType(error: unknown): string | undefined {
  const types = isGraphqlClientError(error) ? getApiErrorTypes(error) : [];
  const isPassing = types.some(
    (type) => USER_TYPES.includes(type) || isServerErrorStatus(API_ERROR_STATUS[type]),
  );
  return isPassing ? undefined : types.find((type) => isClientErrorStatus(API_ERROR_STATUS[type]));
}

/**
 * True when a GraphQL request failed on its way: given up, time-out, no token, no network, the page of something in
 * between. The API has not looked at the operation.
 */
export function isTransportFailure(error: unknown): boolean {
  return isGraphqlClientError(error) && Boolean(error.networkError) && getApiErrorTypes(error).length === 0;
}

/**
 * Nobody has answered, or somebody in front of the server: that it is away, or with a page of their own, as a network does
 * that wants a login. The same may succeed later.
 */
export function isServerAway(error: unknown): boolean {
  const status = getErrorStatus(error);
  return status < 400 || status > 500;
}
