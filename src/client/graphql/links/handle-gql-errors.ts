import { ApolloLink, type FetchResult, type NextLink, Observable, type Operation } from '@apollo/client/core';
import { AppLogger } from '@/telemetry/logger';

/** What takes the failed result's place; with nothing, the result goes on as it is. */
export type ErrorRecovery = (operation: Operation, forward: NextLink) => Observable<FetchResult> | undefined;

/** Recovers from an answer with a GraphQL error of a certain message. What the recovery brings is not looked at again. */
export function handleGQLErrors(
  handler: string,
  isHandled: (message: string) => boolean,
  recover: ErrorRecovery,
): ApolloLink {
  return new ApolloLink((operation, forward) =>
    forward(operation).flatMap((result) => {
      const { errors: graphQLErrors } = result;
      if (!graphQLErrors?.some(({ message }) => isHandled(message))) return Observable.of(result);
      const { fetchPolicy } = operation.getContext();
      AppLogger.get().warn('[handleGQLErrors#onError] apollo error found', {
        graphQLErrors,
        handler,
        fetchPolicy,
      });
      return recover(operation, forward) ?? Observable.of(result);
    }),
  );
}
