import { ApolloLink, type FetchResult, type NextLink, Observable, type Operation } from '@apollo/client/core';
import { isAbortError } from '@/foundation/errors';
import type { OfflineLogger } from '@/offline/backend';
import { inList, isPrefetch } from '@/offline/backend/operations';
import type { OfflineContext } from '../offline-platform';

interface AddRequestOptions {
  operationName: string | readonly string[];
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
    this.options
      .makeRequest(operation, controller)
      .catch((error: unknown) => this.report(operationName, error));

    return new Observable((observer) =>
      forward(operation).subscribe({
        next: (result) => observer.next(result),
        complete: () => observer.complete(),
        error: (error: unknown) => {
          if (isAbortError(error)) controller.abort();
          observer.error(error);
        },
      }),
    );
  }

  private report(operationName: string, error: unknown): void {
    if (isAbortError(error)) {
      this.logger.warn('added request aborted', { operationName });
      return;
    }
    this.logger.error('error on added request', { operationName, error });
    this.logger.tracer.error(error, 'offline-add-req', {
      ignore: ['network'],
      keys: { operationName, isOnline: this.context.networkStatus.isOnline() },
    });
  }
}
