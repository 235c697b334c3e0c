/*
 * Starts a second request next to each matching operation, and passes on the operation's own
 * answer without waiting for that request. The two share an AbortController, through which an
 * abort of the first can stop the second. In the other direction nothing passes: a rejected added
 * request ends in the log.
 */
import {
  ApolloLink,
  type FetchResult,
  type NextLink,
  type Observable,
  type Operation,
} from '@apollo/client/core';
import { isAbortError } from '@/foundation/errors';
import type { OfflineLogger } from '@/offline/backend';
import { inList, isPrefetch } from '@/offline/backend/operations';
import { ask, respond } from '../link/observables';
import type { OfflineContext } from '../offline-platform';
import { reportFailure } from '../report-failure';

interface AddRequestOptions {
  operationName: string | readonly string[];
  /**
   * Has to heed the controller's signal, or an abort of the screen's request leaves this one
   * running.
   */
  makeRequest: (operation: Operation, controller: AbortController) => Promise<unknown>;
}

/** Beside a request of a screen, fetches the same for the local copy: what a person has seen is there offline. */
export class AddRequestLink extends ApolloLink {
  private readonly logger: OfflineLogger;

  constructor(
    private readonly options: AddRequestOptions,
    private readonly context: OfflineContext,
  ) {
    super();
    this.logger = context.loggerSpace.scope('apollo-add-request-link');
  }

  override request(operation: Operation, forward: NextLink): Observable<FetchResult> {
    const { operationName } = operation;
    if (!inList(operationName, this.options.operationName) || isPrefetch(operation))
      return forward(operation);
    this.logger.info('add request on', { operationName });
    const controller = new AbortController();
    this.options.makeRequest(operation, controller).catch((error: unknown) => {
      if (isAbortError(error)) return this.logger.warn('added request aborted', { operationName });
      // The log gets this failure in any case; `ignore` is handed to the tracer alone.
      reportFailure(this.context, this.logger, 'error on added request', error, {
        issueKey: 'offline-add-req',
        ignore: ['network'],
        keys: { operationName },
      });
    });

    return respond((end) =>
      ask(forward(operation), end).catch((error: unknown) => {
        // Other errors, and an abort once `end` itself is aborted, let the added request run on.
        if (isAbortError(error) && !end.aborted) controller.abort();
        throw error;
      }),
    );
  }
}
