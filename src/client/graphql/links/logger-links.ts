/*
 * Writes GraphQL traffic to the log through two links. The first notes each request before passing
 * it on, and its answer if that counts as successful; the second notes failures. An answer with a
 * "partial" error message is both: where the two links share a chain, it is logged as a response
 * and as an error. Neither changes the result that goes on.
 */
import { ApolloLink, type FetchResult, type Operation } from '@apollo/client/core';
import { onError } from '@apollo/client/link/error';
import { APOLLO_LOG_DATA_LENGTH } from '@/config/constants';
import { isAbortError } from '@/foundation/errors';
import { tryOr } from '@/foundation/functions';
import { AppLogger } from '@/telemetry/logger';
import { isSuccessfulResult } from './is-successful-result';
import { getJsonTail } from './json-tail';

const REQUEST_ID_HEADER = 'x-request-id';

/** What the transport has left in the operation's context. */
function describeResponse(operation: Operation) {
  const response: unknown = operation.getContext().response;
  // Without an answer from the transport there is no Response here, as when the network fails:
  // status and headers are then logged as undefined.
  if (!(response instanceof Response)) return { code: undefined, headers: undefined };
  return { code: response.status, headers: { [REQUEST_ID_HEADER]: response.headers.get(REQUEST_ID_HEADER) } };
}

function cutData({ data }: FetchResult): string {
  if (!data) return '';
  // A configured 0 means no limit: it becomes Infinity, and slice(-Infinity) keeps the whole text.
  const length = APOLLO_LOG_DATA_LENGTH || Number.POSITIVE_INFINITY;
  return tryOr(() => getJsonTail(data, length).slice(-length), '<<failed to parse response>>');
}

export function createReqRespLoggerLink(): ApolloLink {
  return new ApolloLink((operation, forward) => {
    const { operationName, variables } = operation;
    const { fetchPolicy } = operation.getContext();
    AppLogger.get().info('[createReqRespLoggerLink#request] apollo request', {
      operationName,
      variables,
      fetchPolicy,
    });
    // The response is looked up only now, because the context has none before the transport has
    // answered.
    return forward(operation).map((result) => {
      if (isSuccessfulResult(result)) {
        AppLogger.get().info('[createReqRespLoggerLink#forward] apollo response', {
          operationName,
          ...describeResponse(operation),
          data: cutData(result),
        });
      }
      return result;
    });
  });
}

export function createErrorLoggerLink(): ApolloLink {
  return onError(({ graphQLErrors: errors, networkError, operation }) => {
    const logger = AppLogger.get();
    const { operationName } = operation;
    const { fetchPolicy } = operation.getContext();
    const { code, headers } = describeResponse(operation);
    const request = { operationName, fetchPolicy, headers };
    // An abort is only a warning, unless the answer also brought GraphQL errors: those take
    // precedence.
    if (!errors && isAbortError(networkError)) {
      logger.warn('[createErrorLoggerLink#onError] apollo aborted request', request);
      return;
    }
    const otherKind = networkError ? 'network' : 'unknown';
    logger.error(`[createErrorLoggerLink#onError] apollo ${errors ? 'graphql' : otherKind} error`, {
      skipTracer: true,
      ...request,
      code,
      ...(errors ? { errors } : { networkError }),
      // It carries the stack.
      error: new Error('stack'),
    });
  });
}
