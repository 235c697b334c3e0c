import {
  ApolloError,
  type FetchResult,
  type NextLink,
  Observable,
  type Operation,
} from '@apollo/client/core';
import { withRequestId } from '@/client/graphql';
import { IS_SERVER_FIRST_FLAG, isTransportFailure } from '@/client/http';
import {
  hasResultErrors,
  isGraphqlClientError,
  isMutationOperation,
  isNetworkError,
  markNetworkError,
  toError,
} from '@/foundation/errors';
import { isStubbedOperation } from '@/offline/backend/operations';
import { waitAtMost } from '../clock';
import { getChangeUid } from '../queue/http-queue';
import { COPY_WAIT_MS } from '../queue/local-changes';
import type { AbortHandles } from './abort-handle';
import { isPassingFailure, summarizeOperation, throwAsGraphqlClientError } from './graphql-results';
import { deferRoad, giveUpOnAbort, recoverFromNetworkError } from './observables';
import { handleTerminatingInOffline } from './offline-road';
import type { RoadServices } from './road-services';

export const isServerFirst = (operation: Operation) => Boolean(operation.getContext()[IS_SERVER_FIRST_FLAG]);

/** Whether the failure says nothing of the operation itself: a hotel's page or a gateway has answered, or the server is in trouble. */
function canDeviceAnswer(error: unknown, operation: Operation): boolean {
  if (isNetworkError(error)) return true;
  // Who has to know what others have done would take for that what the device has, or its empty answer.
  if (isServerFirst(operation) || isStubbedOperation(operation)) return false;
  const failure = isGraphqlClientError(error) ? error : new ApolloError({ networkError: toError(error) });
  // The person may correct a change over which the server stumbles.
  return isPassingFailure(failure) && (isTransportFailure(failure) || !isMutationOperation(operation));
}

/** The local copy follows a change that the server has taken. */
async function passToOffline({ changes, context, local }: RoadServices, operation: Operation): Promise<void> {
  const logger = context.loggerSpace.scope('apollo-resolver-link');
  const detail = summarizeOperation(operation);
  logger.info('pass success mutation to offline', detail);
  try {
    await changes.apply(() => local.executeOperationInOffline(operation));
    logger.info('passed operation success', detail);
  } catch (error) {
    logger.error('passed operation failed', { ...detail, error });
    logger.tracer.error(error, 'offline-gql', {
      ignore: ['aborted'],
      keys: {
        action: `pass-to-offline:${operation.operationName}`,
        isOnline: context.networkStatus.isOnline(),
      },
    });
  }
}

/** A connection can die without a word: nobody waits for its answer once the network is known to be gone. */
function giveUpOffline(
  road: Observable<FetchResult>,
  { networkStatus }: RoadServices['context'],
): Observable<FetchResult> {
  return new Observable((observer) => {
    const gone = new AbortController();
    const stopWatching = networkStatus.onReal((isOnline) => {
      if (!isOnline) gone.abort();
    });
    const subscription = giveUpOnAbort(road, gone.signal).subscribe(observer);
    return () => {
      stopWatching();
      subscription.unsubscribe();
    };
  });
}

/** The server answers; where it cannot be reached, the local backend does. */
export function handleInOnlineWithOfflineFallback(
  services: RoadServices,
  operation: Operation,
  forward: NextLink,
  { offlineController, onlineController }: AbortHandles,
): Observable<FetchResult> {
  const isMutation = isMutationOperation(operation);
  // The server may have done the work and only its answer be lost: the queue repeats the request under this id.
  if (isMutation) operation.setContext(withRequestId(getChangeUid(operation)));

  let passedOn = Promise.resolve();
  const online = forward(operation).map((result) => {
    if (isMutation && !result.data && !result.errors?.length)
      throw markNetworkError(new Error('The answer says nothing of the change'), true);
    if (!isMutation && hasResultErrors(result)) throwAsGraphqlClientError(result);
    if (isMutation && !hasResultErrors(result)) passedOn = passToOffline(services, operation);
    return result;
  });
  const road = isMutation ? giveUpOnAbort(online, onlineController.signal) : online;
  const fallBack = (error: unknown) => {
    services.context.loggerSpace
      .scope('apollo-resolver-link')
      .warn('fallback operation to offline', { ...summarizeOperation(operation), error });
    return handleTerminatingInOffline(services, operation, {
      offlineController,
      storeToQueue: true,
      networkError: error,
    });
  };
  const answered = recoverFromNetworkError(giveUpOffline(road, services.context), fallBack, (error) =>
    canDeviceAnswer(error, operation),
  );
  if (!isMutation) return answered;
  // A form's web view closes with the answer. Without a network the calendar would then be without the change, and the
  // person might make it again.
  const waitForCopy = () => waitAtMost(services.context.clock, COPY_WAIT_MS, passedOn);
  return answered.flatMap((result) => deferRoad(() => waitForCopy().then(() => result)));
}
