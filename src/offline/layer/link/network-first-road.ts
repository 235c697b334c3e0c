import { ApolloError, type FetchResult, type NextLink, type Operation } from '@apollo/client/core';
import { numberQuestion, SENT_ONCE } from '@/client/graphql';
import { getErrorStatus, isTransportFailure } from '@/client/http';
import { ReplannedError } from '@/client/models';
import { createOpenPromise } from '@/foundation/async';
import {
  hasResultErrors,
  isGraphqlClientError,
  isMutationOperation,
  isNetworkError,
  markNetworkError,
  toError,
} from '@/foundation/errors';
import { noop } from '@/foundation/functions';
import { isOfflineFirstExcluded, isStubbedOperation } from '@/offline/backend/operations';
import { waitAtMost } from '../clock';
import { getOperationSubject } from '../queue/change-subject';
import { COPY_WAIT_MS } from '../queue/local-changes';
import { reportFailure } from '../report-failure';
import type { AbortHandles } from './abort-handles';
import { isPassingFailure, summarizeOperation, throwAsGraphqlClientError } from './graphql-results';
import { ask, respond } from './observables';
import { handleTerminatingInOffline, isServerFirst } from './offline-road';
import type { RoadServices } from './road-services';

/** How long a server may be silent where the device could go on: a question that its copy is enough for, and all else. */
const PATIENCE_MS = { copy: 2000, server: 8000 };

/** Who has to know what others have done would take for that what the device has, or its empty answer. */
const isForServer = (operation: Operation) => isServerFirst(operation) || isStubbedOperation(operation);

/** It passes for an answer, and there is no more of a network behind it than in a lift. */
const isLoginPage = (failure: unknown) => isTransportFailure(failure) && getErrorStatus(failure) === 200;

/** Whether the failure says nothing of the operation itself: a hotel's page or a gateway has answered, or the server is in trouble. */
function canDeviceAnswer(error: unknown, operation: Operation): boolean {
  if (isNetworkError(error)) return true;
  const failure = isGraphqlClientError(error) ? error : new ApolloError({ networkError: toError(error) });
  if (isForServer(operation))
    return isLoginPage(failure) && !isMutationOperation(operation) && !isStubbedOperation(operation);
  // The person may correct a change over which the server stumbles.
  return isPassingFailure(failure) && (isTransportFailure(failure) || !isMutationOperation(operation));
}

/** The local copy follows a change that the server has taken. Never fails. */
async function passToOffline(services: RoadServices, operation: Operation): Promise<void> {
  const { changes, context, executeOperationInOffline } = services;
  const logger = context.loggerSpace.scope('apollo-resolver-link');
  const detail = summarizeOperation(operation);
  logger.info('pass success mutation to offline', detail);
  try {
    await changes.apply(getOperationSubject(operation), () => executeOperationInOffline(operation));
    logger.info('passed operation success', detail);
  } catch (error) {
    reportFailure(context, logger, 'passed operation failed', error, {
      detail,
      issueKey: 'offline-gql',
      ignore: ['aborted'],
      keys: { action: `pass-to-offline:${operation.operationName}` },
    });
  }
}

/** The person's screen may have what the device knows, and the server takes an answer or a deletion for any hours. */
async function checkOutdated(
  { shadow, changes, fetchService }: RoadServices,
  operation: Operation,
): Promise<void> {
  try {
    await shadow.checkOutdated(operation, (events) => changes.readCopies(events));
  } catch (error) {
    // Whoever still wants it deleted knows of these from now on: they get into the copy.
    if (error instanceof ReplannedError && error.times.length > 0)
      await fetchService.fetchEventsByUris(error.times).catch(noop);
    throw error;
  }
}

async function askServer(
  services: RoadServices,
  operation: Operation,
  forward: NextLink,
  { onlineController }: AbortHandles,
): Promise<FetchResult> {
  const { clock, networkStatus } = services.context;
  // After a failure it goes on from the queue.
  if (isMutationOperation(operation) && !isForServer(operation)) operation.setContext(SENT_ONCE);
  // A connection can die without a word: nobody waits for its answer once the network is known to be gone.
  const stopWatching = networkStatus.onReal((isOnline) => {
    if (!isOnline) onlineController.abort();
  });
  const result = await ask(
    respond(async () => {
      await checkOutdated(services, operation);
      return ask(forward(operation), onlineController.signal);
    }),
    onlineController.signal,
  ).finally(stopWatching);
  if (!isMutationOperation(operation))
    return hasResultErrors(result) ? throwAsGraphqlClientError(result) : result;
  if (!result.data && !result.errors?.length)
    throw markNetworkError(new Error('The answer says nothing of the change'), true);
  // A form's web view closes with the answer. Without a network the calendar would then be without the change, and the
  // person might make it again.
  if (!hasResultErrors(result)) await waitAtMost(clock, COPY_WAIT_MS, passToOffline(services, operation));
  return result;
}

/** Gives whether the server has fallen silent, though the network passes for well. */
async function isLeftWaiting(
  { context, silence }: RoadServices,
  operation: Operation,
  asked: Promise<unknown>,
): Promise<boolean> {
  // Nobody is free just because the server does not say otherwise, and a device that cannot write takes no change.
  if (isStubbedOperation(operation) || !context.isDatabaseHealthy()) return false;
  const needsServer =
    context.settings.isOfflineFirst ||
    isServerFirst(operation) ||
    isMutationOperation(operation) ||
    isOfflineFirstExcluded(operation.operationName);
  const patienceMs = silence.shorten(needsServer ? PATIENCE_MS.server : PATIENCE_MS.copy);
  const { promise: ended, resolve } = createOpenPromise<boolean>();
  const end = () => resolve(true);
  asked.then(end, end);
  // Nobody has to sit out the pauses until a question is sent once more. What becomes of a change only its request can tell.
  const stopWatching = isMutationOperation(operation)
    ? noop
    : context.networkStatus.onDoubt(() => resolve(false));
  const hasEnded = await waitAtMost(context.clock, patienceMs, ended);
  stopWatching();
  if (hasEnded) return false;
  silence.isKnown = true;
  return true;
}

/** The request goes on, and what the server says late shows then. Gives nothing when the server is first after all. */
async function askDeviceMeanwhile(
  services: RoadServices,
  operation: Operation,
  asked: Promise<FetchResult>,
  { offlineController, letRequestGoOn }: AbortHandles,
  question: number,
): Promise<FetchResult | undefined> {
  const { activeQueries, dataSyncService } = services;
  const options = { offlineController, storeToQueue: true, question };
  const read = handleTerminatingInOffline(services, operation, options).catch(noop);
  const answer = await Promise.race([read, asked.then(noop, noop)]);
  if (!answer) return undefined;
  letRequestGoOn();
  asked
    .then(
      (late) => activeQueries.showLate(operation, late),
      () => dataSyncService.backendSync.retryLater(),
    )
    .catch(noop);
  return answer;
}

/** The server answers; where it cannot be reached or is silent, the local backend does. */
export async function handleInOnlineWithOfflineFallback(
  services: RoadServices,
  operation: Operation,
  forward: NextLink,
  handles: AbortHandles,
): Promise<FetchResult> {
  const { offlineController, onlineController } = handles;
  // Before the request gets its own: a late answer of the server counts as newer than the device's.
  const question = numberQuestion();
  const asked = askServer(services, operation, forward, handles).then((answer) => {
    services.silence.isKnown = false;
    return answer;
  });
  try {
    if (await isLeftWaiting(services, operation, asked)) {
      if (!isMutationOperation(operation)) {
        const read = await askDeviceMeanwhile(services, operation, asked, handles, question);
        if (read) return read;
      }
      // A change is repeated from the queue.
      else onlineController.abort();
    }
    const answer = await asked;
    services.localCopy.noteShown(operation, answer);
    return answer;
  } catch (error) {
    const isCalledOff = offlineController.signal.aborted;
    if (isCalledOff || !canDeviceAnswer(error, operation)) throw error;
    services.context.loggerSpace
      .scope('apollo-resolver-link')
      .warn('fallback operation to offline', { ...summarizeOperation(operation), error });
    return handleTerminatingInOffline(services, operation, {
      offlineController,
      storeToQueue: true,
      networkError: error,
    });
  }
}
