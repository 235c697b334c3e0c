import type { FetchResult, Operation } from '@apollo/client/core';
import { AbortedByController, hasResultErrors } from '@/foundation/errors';
import type { OfflineLogger } from '@/offline/backend';
import { createStopwatch } from '@/storage/db';
import type { OfflineContext } from '../offline-platform';
import { summarizeOperation, summarizeResult, throwAsGraphqlClientError } from './graphql-results';

export type ExecuteOffline = (
  operation: Pick<Operation, 'operationName' | 'query' | 'variables'>,
) => Promise<FetchResult>;

/** Asks the local backend. */
export class LocalExecutor {
  private readonly logger: OfflineLogger;

  constructor(
    private readonly executeOffline: ExecuteOffline,
    private readonly context: OfflineContext,
  ) {
    this.logger = context.loggerSpace.scope('apollo-resolver-link');
  }

  /** A result with errors is a failure. */
  async executeOperationInOffline(operation: Operation, signal?: AbortSignal): Promise<FetchResult> {
    const { logger } = this;
    const detail = summarizeOperation(operation);
    if (signal?.aborted) {
      logger.warn('execution in offline aborted', { ...detail, reason: signal.reason });
      throw new AbortedByController();
    }
    logger.info('execute in offline', detail);
    const readTime = createStopwatch();
    try {
      const result = await this.executeOffline(operation);
      logger.info('offline reply', { ...detail, stats: readTime(), result: summarizeResult(result) });
      return hasResultErrors(result) ? throwAsGraphqlClientError(result) : result;
    } catch (error) {
      logger.error('operation failed', { ...detail, error });
      logger.tracer.error(error, 'offline-gql', {
        keys: {
          action: `offline-api:${operation.operationName}`,
          isOnline: this.context.networkStatus.isOnline(),
        },
      });
      return throwAsGraphqlClientError(error);
    }
  }
}
