import {
  ApolloLink,
  execute,
  type FetchResult,
  type NextLink,
  Observable,
  type ObservableSubscription,
  type Operation,
} from '@apollo/client/core';
import { hasResultErrors, isMutationOperation } from '@/foundation/errors';
import { noop } from '@/foundation/functions';
import { isOfflineOperation } from '@/offline/backend/operations';

interface LoadingLinkInit {
  /** Gives the client's chain once the offline layer is in it, or is known not to come. */
  whenLoaded: Promise<ApolloLink>;
  isServerInReach: () => boolean;
  /** Whether changes wait that the server's answer to a query would be without. */
  isAnyUnsent: () => boolean;
  /** Hears of each question that was answered there. */
  onServerAnswer: (operation: Operation, answer: FetchResult) => void;
}

/**
 * Stands in while the offline layer loads. What the layer can answer is handed to it once it is there; a query
 * may also go to the server at once, so that the first screen waits for nothing, and the first good answer counts.
 */
export class LoadingLink extends ApolloLink {
  private isLoaded = false;
  private readonly whenLoaded: Promise<ApolloLink>;

  constructor(private readonly init: LoadingLinkInit) {
    super();
    this.whenLoaded = init.whenLoaded.then((chain) => {
      this.isLoaded = true;
      return chain;
    });
  }

  override request(operation: Operation, forward: NextLink): Observable<FetchResult> {
    if (this.isLoaded || !isOfflineOperation(operation.operationName)) return forward(operation);
    const { query, variables, operationName } = operation;
    const request = { query, variables: { ...variables }, operationName, context: operation.getContext() };
    const { isAnyUnsent, isServerInReach, onServerAnswer } = this.init;
    const mayGoAhead = !isMutationOperation(operation) && isServerInReach() && !isAnyUnsent();

    return new Observable((observer) => {
      let isAnswered = false;
      let later: ObservableSubscription | undefined;
      const takeGoodAnswer = (result: FetchResult) => {
        // What the last page had in hand when it ended comes to light only once the layer is there.
        if (hasResultErrors(result) || isAnyUnsent()) return;
        isAnswered = true;
        onServerAnswer(operation, result);
        observer.next(result);
        observer.complete();
      };
      const ahead = mayGoAhead ? forward(operation).subscribe(takeGoodAnswer, noop) : undefined;
      void this.whenLoaded.then((chain) => {
        // Also after an answer: that one has not been stored for offline use.
        if (isAnswered) execute(chain, request).subscribe(noop, noop);
        else if (!observer.closed) later = execute(chain, request).subscribe(observer);
      });
      return () => {
        ahead?.unsubscribe();
        if (!isAnswered) later?.unsubscribe();
      };
    });
  }
}
