import type { FetchResult, Observable, Operation } from '@apollo/client/core';
import { noop } from '@/foundation/functions';
import type { ServerEvent } from '@/offline/backend';
import type { OfflineContext } from '../offline-platform';
import type { AbortHandles } from './abort-handle';
import { isOfflineDataEmpty, summarizeOperation, summarizeResult } from './graphql-results';
import { deferRoad } from './observables';
import { type OperationOutcome, toLocalOutcome, unwrap } from './operation-outcome';
import type { RoadServices } from './road-services';

/** The device and the server are asked at once; the first answer worth showing counts. */
export function handleInOnlineWithOfflineFirst(
  services: RoadServices,
  operation: Operation,
  { offlineController, onlineController }: AbortHandles,
): Observable<FetchResult> {
  const { context, copyReach, local, shadow } = services;
  const logger = context.loggerSpace.scope('offline-first');
  const title = `executing ${operation.operationName}`;
  let isDecided = false;

  /** A day without events is no failure just because the network has gone. */
  const isLocalEnough = async (onDevice: OperationOutcome, atServer: OperationOutcome) =>
    atServer.state === 'net-error' &&
    onDevice.state === 'fulfilled' &&
    (await copyReach.isKnownEmpty(operation));

  const choose = async (): Promise<FetchResult> => {
    logger.info(title);
    const network = shadow.queryInTurn(() => shadow.query(operation, onlineController.signal));
    const onDevice = toLocalOutcome(local.executeOperationInOffline(operation, offlineController.signal));
    void onDevice.then(() => offlineController.reset());
    void network.then((outcome) => {
      onlineController.reset();
      return bringUpToDate(services, outcome, onDevice);
    });

    const winner = await Promise.race([onDevice, network]);
    logger.info(`${title} result promise wins - ${winner.source}`);
    logger.debug(
      `${title} result promise ${winner.source} response`,
      winner.state === 'fulfilled' ? summarizeResult(winner.data) : winner,
    );
    if (winner.state === 'aborted') logger.warn('request aborted', summarizeOperation(operation));
    if (winner.state === 'aborted' || (winner.source === 'online' && winner.state !== 'net-error'))
      return unwrap(winner);

    const answer = await onDevice;
    const isEmpty = answer.state === 'fulfilled' && isOfflineDataEmpty(operation, answer.data);
    if (!isEmpty) reportLocalAnswer(context, operation, answer);
    if (answer.state === 'fulfilled' && !isEmpty) {
      void network.then((response) => refreshAfter(services, operation, response));
      return answer.data;
    }
    logger.warn('fallback operation to online', { ...summarizeOperation(operation), reason: answer });
    const outcome = await network;
    return unwrap((await isLocalEnough(answer, outcome)) ? answer : outcome);
  };

  return deferRoad(
    () =>
      choose().finally(() => {
        isDecided = true;
      }),
    // After a local answer the request goes on: it brings the local copy up to date.
    () => {
      if (!isDecided) onlineController.abort();
    },
  );
}

export function reportLocalAnswer(
  { loggerSpace, networkStatus, sendStatistic }: OfflineContext,
  { operationName }: Operation,
  { data, source, state }: OperationOutcome,
): void {
  const isSuccess = state === 'fulfilled';
  sendStatistic('offline_first', { i: isSuccess ? { success: 1 } : { error: 1 }, dwh: { operationName } });
  if (isSuccess) return;
  const logger = loggerSpace.scope('offline-first');
  logger.error('offline operation failed', { data, state });
  logger.tracer.error(data, 'offline-first', {
    keys: { action: `offline-first:${operationName}`, source, isOnline: networkStatus.isOnline() },
  });
}

/** What the server has said later than the device. */
export async function refreshAfter(
  { activeQueries, context }: RoadServices,
  operation: Operation,
  response: OperationOutcome,
): Promise<void> {
  if (response.state === 'aborted' || response.state === 'no-auth') return;
  await activeQueries.updateActiveQueries({
    reason: { type: 'online-resp', action: operation.operationName, operation, response },
    logger: context.loggerSpace.scope('offline-first'),
  });
}

async function bringUpToDate(
  { dataSyncService, fetchService }: RoadServices,
  outcome: OperationOutcome,
  onDevice: Promise<OperationOutcome>,
): Promise<void> {
  if (outcome.state === 'net-error') dataSyncService.backendSync.retryLater();
  if (outcome.state === 'error') await dataSyncService.syncFromServer({ categories: ['caldav'] });
  if (outcome.state === 'fulfilled') await storeNewerEvent(fetchService, await onDevice, outcome.data);
}

/**
 * Lists are stored as they arrive, but the answer for a single event has only its first guests. If the device kept its
 * older version, the event's form would show that, and a save would bring it back.
 */
async function storeNewerEvent(
  fetchService: RoadServices['fetchService'],
  local: OperationOutcome,
  { data }: FetchResult,
): Promise<void> {
  const event: ServerEvent | undefined = data?.event;
  const stored: ServerEvent | undefined = local.state === 'fulfilled' ? local.data.data?.event : undefined;
  if (!event || !stored || event.updatedAt === stored.updatedAt) return;
  const { uid, calendar, isVirtual, recurrenceID } = event;
  const uri = { uid, calendar: calendar.uid, recurrenceID: (!isVirtual && recurrenceID) || null };
  // Where this fails, the next sync brings it.
  await fetchService.fetchEventsByUris([uri]).catch(noop);
}
