import {
  ApolloError,
  type FetchResult,
  type NextLink,
  type Observable,
  type Operation,
} from '@apollo/client/core';
import { IS_SERVER_FIRST_FLAG } from '@/client/http';
import { hasResultErrors, isGraphqlClientError, isNetworkError, toError } from '@/foundation/errors';
import { isStubbedOperation } from '@/offline/backend/operations';
import type { AbortHandle } from './abort-handle';
import { isPassingFailure, summarizeOperation, throwAsGraphqlClientError } from './graphql-results';
import { giveUpWaiting, recoverFromNetworkError } from './observables';
import { handleTerminatingInOffline } from './offline-road';
import type { RoadServices } from './road-services';

export const isServerFirst = (operation: Operation) => Boolean(operation.getContext()[IS_SERVER_FIRST_FLAG]);

/** Whether the failure says nothing of the question itself, such as a hotel's page or a server in trouble. */
function canDeviceAnswer(error: unknown, operation: Operation): boolean {
  if (isNetworkError(error)) return true;
  // Who has to know what others have done would take for that what the device has, or its empty answer.
  if (isServerFirst(operation) || isStubbedOperation(operation)) return false;
  return isPassingFailure(
    isGraphqlClientError(error) ? error : new ApolloError({ networkError: toError(error) }),
  );
}

/** The server answers; where it cannot be reached, the local backend does. */
export function handleInOnlineWithOfflineFallback(
  services: RoadServices,
  operation: Operation,
  forward: NextLink,
  { offlineController, limitMs }: { offlineController: AbortHandle; limitMs?: number | undefined },
): Observable<FetchResult> {
  const { context } = services;
  const online = forward(operation).map((result) =>
    hasResultErrors(result) ? throwAsGraphqlClientError(result) : result,
  );
  const fallBack = (error: unknown) => {
    context.loggerSpace
      .scope('apollo-resolver-link')
      .warn('fallback operation to offline', { ...summarizeOperation(operation), error });
    return handleTerminatingInOffline(services, operation, { offlineController, networkError: error });
  };
  return recoverFromNetworkError(giveUpWaiting(online, context, limitMs), fallBack, (error) =>
    canDeviceAnswer(error, operation),
  );
}
