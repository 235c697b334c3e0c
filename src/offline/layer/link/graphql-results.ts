import { ApolloError, type FetchResult, type Operation } from '@apollo/client/core';
import { mapValues } from 'es-toolkit';
import { type ExecutionResult, GraphQLError } from 'graphql';
import { isServerError, isTransportFailure } from '@/client/http';
import { isAuthError, isGraphqlClientError, isNetworkError } from '@/foundation/errors';
import { hasKey, isArray, isError, isNumber, isPlainObject, isString } from '@/foundation/guards';
import { toGraphQLError } from '@/offline/backend';
import { collectRootFields } from '@/offline/backend/operations';

const LIST_FIELDS = ['events', 'calendars', 'holidays'];

/** Errors of the worker arrive as plain records. */
function toGraphqlError(value: unknown): GraphQLError {
  if (isError(value) || !isPlainObject(value) || !isString(value.message)) return toGraphQLError(value);
  const { message, path, extensions } = value;
  return new GraphQLError(message, {
    path: isArray(path) ? path.filter((step) => isString(step) || isNumber(step)) : undefined,
    extensions: isPlainObject(extensions) ? extensions : undefined,
  });
}

/** Callers get a local failure in the form in which they get the server's. */
export function throwAsGraphqlClientError(value: unknown): never {
  if (isGraphqlClientError(value)) throw value;
  if (isError(value))
    throw new ApolloError({ errorMessage: value.message, graphQLErrors: [toGraphqlError(value)] });
  if (hasKey(value, 'errors') && isArray(value.errors)) {
    const graphQLErrors = value.errors.map(toGraphqlError);
    throw new ApolloError({ errorMessage: graphQLErrors[0]?.message ?? 'unknown error', graphQLErrors });
  }
  throw new ApolloError({ errorMessage: 'unknown error', extraInfo: value });
}

/**
 * GraphQL makes records without a prototype. On the way from the worker or the server they get one, and what compares
 * events fails on those without.
 */
export function toPlainAnswer(result: ExecutionResult): ExecutionResult {
  return result.data ? { ...result, data: mapValues(result.data, toPlain) } : result;
}

function toPlain(value: unknown): unknown {
  if (isArray(value)) return value.map(toPlain);
  return isPlainObject(value) ? mapValues(value, toPlain) : value;
}

/** Whether the server was out of reach or in trouble, and will answer the same later. */
export function isPassingFailure(error: unknown): boolean {
  if (isNetworkError(error)) return true;
  return !isAuthError(error) && (isTransportFailure(error) || isServerError(error));
}

/** An empty list may only mean that the local copy does not reach so far. Without its user, it has only begun. */
export function isOfflineDataEmpty(operation: Pick<Operation, 'query'>, { data }: FetchResult): boolean {
  const selected = collectRootFields(operation);
  if (selected.has('user') && !data?.user) return true;
  if (selected.has('inbox') && !data?.inbox.events.hasEvents) return true;
  return LIST_FIELDS.some(
    (field) => selected.has(field) && isArray(data?.[field]) && data[field].length === 0,
  );
}

/** For logs. A month of events would take longer to write down than to fetch. */
export function summarizeResult({ data, errors }: FetchResult): object {
  const fields = Object.entries(data ?? {}).map(([field, value]) => [
    field,
    isArray(value) ? { length: value.length } : value,
  ]);
  return { data: Object.fromEntries(fields), errors };
}

/** For logs. */
export function summarizeOperation({ operationName, variables }: Operation): object {
  return { operationName, variables };
}
