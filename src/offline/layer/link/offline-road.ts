import type { FetchResult, Observable, Operation } from '@apollo/client/core';
import { getRefusalType } from '@/client/http';
import { markNetworkError } from '@/foundation/errors';
import { SILENCE_WAIT_MS } from '../queue/local-changes';
import type { AbortHandle } from './abort-handle';
import { isOfflineDataEmpty } from './graphql-results';
import { deferRoad } from './observables';
import type { RoadServices } from './road-services';

interface OfflineRoadOptions {
  offlineController: AbortHandle;
  /** The screens are to show what the device holds, be it nothing. */
  isRefresh?: boolean;
  /** The server was asked first, and this is how that failed. */
  networkError?: unknown;
}

/** The local backend alone answers. */
export function handleTerminatingInOffline(
  { changes, context, copyReach, dataSyncService, local }: RoadServices,
  operation: Operation,
  { offlineController, isRefresh, networkError }: OfflineRoadOptions,
): Observable<FetchResult> {
  const ask = () => local.executeOperationInOffline(operation, offlineController.signal);
  /** Once more when the database speaks again: whoever else answers knows nothing of the changes that wait. */
  const askPatiently = () =>
    ask().catch(async (error: unknown) => {
      if (getRefusalType(error) || !context.unsentFlag.get()) throw error;
      await changes.readPatiently(SILENCE_WAIT_MS.query);
      return ask();
    });

  // What the device does not hold may be on the server all the same.
  const answer = async () => {
    try {
      const result = await askPatiently();
      const isEnough = isRefresh || !isOfflineDataEmpty(operation, result);
      if (isEnough || (await copyReach.isKnownEmpty(operation))) return result;
      throw new Error('The device has no copy of that time yet');
    } catch (error) {
      throw networkError ?? markNetworkError(error, true);
    }
  };

  return deferRoad(
    async () => {
      const result = await answer();
      // The status may never have noticed that the server was out of reach, and then it will not announce its return.
      if (networkError) dataSyncService.backendSync.retryLater();
      offlineController.reset();
      return result;
    },
    () => offlineController.abort(),
  );
}
