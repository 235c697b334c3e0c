import type { FetchResult, Operation } from '@apollo/client/core';
import { getRefusalType, IS_SERVER_FIRST_FLAG } from '@/client/http';
import { isMutationOperation, markNetworkError } from '@/foundation/errors';
import { waitAtMost } from '../clock';
import { getChangeUid } from '../queue/http-queue';
import { COPY_WAIT_MS, SILENCE_WAIT_MS } from '../queue/local-changes';
import { throwAsGraphqlClientError } from './graphql-results';
import type { RoadServices } from './road-services';

export const isServerFirst = (operation: Operation) => Boolean(operation.getContext()[IS_SERVER_FIRST_FLAG]);

interface OfflineRoadOptions {
  offlineController: AbortController;
  /** False for a refresh: the screens are to show what the device holds, be it nothing. */
  storeToQueue: boolean;
  /** The server is asked all the same, and the screens get what it adds. */
  isPartEnough?: boolean;
  /** For a query that the server may still answer: its number. */
  question?: number;
  /** The server was asked first, and this is how that failed. A change may have arrived all the same. */
  networkError?: unknown;
}

/**
 * A deletion of what the device has never had, or has no longer. Only the server can say that there is nothing to delete,
 * such as an earlier attempt at a new event.
 */
function answerUnknownDeletion({ operationName, variables }: Operation, error: unknown): FetchResult {
  if (operationName !== 'DeleteEvent' || getRefusalType(error) !== 'not_found') throw error;
  const { uid, calendar, recurrenceID = null } = variables.event;
  const named = { __typename: 'Calendar', uid: calendar };
  return { data: { deleteEvent: { __typename: 'DeletedEvent', uid, recurrenceID, calendar: named } } };
}

/** The local backend alone answers. A change is confirmed only once it is safe in the queue. */
export async function handleTerminatingInOffline(
  { changes, context, dataSyncService, executeOperationInOffline, localCopy }: RoadServices,
  operation: Operation,
  { offlineController, storeToQueue, isPartEnough, question, networkError }: OfflineRoadOptions,
): Promise<FetchResult> {
  const run = () => executeOperationInOffline(operation, offlineController.signal);
  const runChange = () => run().catch((error: unknown) => answerUnknownDeletion(operation, error));
  const runQueued = async () => {
    if (isServerFirst(operation))
      throw networkError ?? markNetworkError(new Error('Only the server can take this change'), true);
    const result = await changes
      .addToQueue(getChangeUid(operation), operation, runChange)
      .applied.catch((refusal: unknown) => {
        // It may have arrived, and a sync have taken away here what it was about: nobody can tell yet.
        if (networkError && getRefusalType(refusal) === 'not_found') throw networkError;
        return throwAsGraphqlClientError(refusal);
      });
    if (!networkError) void dataSyncService.backendSync.sendWaiting();
    return result;
  };

  // What the device does not hold may be on the server all the same.
  const runQuery = async () => {
    try {
      await waitAtMost(context.clock, COPY_WAIT_MS, changes.fillInFor(operation));
      const result = await changes.insist(SILENCE_WAIT_MS.query, run);
      const answer = storeToQueue
        ? await localCopy.answer(operation, result, { isPartEnough, question })
        : result;
      if (answer) return answer;
      throw new Error('The device has no copy of that time yet');
    } catch (error) {
      throw networkError ?? markNetworkError(error, true);
    }
  };

  const runMutation = storeToQueue ? runQueued : run;
  const result = await (isMutationOperation(operation) ? runMutation() : runQuery());
  // The status may never have noticed that the server was out of reach, and then it will not announce its return.
  if (networkError) dataSyncService.backendSync.retryLater();
  return result;
}
