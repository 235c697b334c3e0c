/*
 * Runs one operation against the local backend through the function handed in, and logs its start,
 * its reply and its failure under a single scope. The signal counts only before the start: an
 * operation already aborted then never reaches executeOffline, while a later abort does not stop a
 * call under way.
 */
import type { FetchResult, Operation } from '@apollo/client/core';
import { AbortedByController, hasResultErrors } from '@/foundation/errors';
import { createStopwatch } from '@/storage/db';
import type { OfflineContext } from '../offline-platform';
import { reportFailure } from '../report-failure';
import { summarizeOperation, summarizeResult, throwAsGraphqlClientError } from './graphql-results';

export type ExecuteOffline = (
  operation: Pick<Operation, 'operationName' | 'query' | 'variables'>,
) => Promise<FetchResult>;

/** Asks the local backend. A result with errors is a failure. */
export function createLocalExecutor(executeOffline: ExecuteOffline, context: OfflineContext) {
  const logger = context.loggerSpace.scope('apollo-resolver-link');
  return async (operation: Operation, signal?: AbortSignal): Promise<FetchResult> => {
    const detail = summarizeOperation(operation);
    if (signal?.aborted) {
      logger.warn('execution in offline aborted', { ...detail, reason: signal.reason });
      throw new AbortedByController();
    }
    logger.info('execute in offline', detail);
    const readTime = createStopwatch();
    try {
      const result = await executeOffline(operation);
      logger.info('offline reply', { ...detail, stats: readTime(), result: summarizeResult(result) });
      // This throw lands in the catch below, so an answer with errors is reported just as a
      // rejected call is, and the caller sees either as a rejection, never as a result.
      if (hasResultErrors(result)) throwAsGraphqlClientError(result);
      return result;
    } catch (error) {
      reportFailure(context, logger, 'operation failed', error, {
        detail,
        issueKey: 'offline-gql',
        keys: { action: `offline-api:${operation.operationName}` },
      });
      return throwAsGraphqlClientError(error);
    }
  };
}
