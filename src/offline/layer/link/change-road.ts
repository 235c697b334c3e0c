import type { FetchResult, Operation } from '@apollo/client/core';
import { getRefusalType } from '@/client/http';
import { createOpenPromise } from '@/foundation/async';
import { hasResultErrors } from '@/foundation/errors';
import { noop } from '@/foundation/functions';
import { ACTIONS_QUEUE_LOCK } from '@/storage/services/actions-queue';
import { waitAtMost } from '../clock';
import type { OfflineContext } from '../offline-platform';
import { getOperationSubject } from '../queue/change-subject';
import { getChangeUid, toQueueParams } from '../queue/http-queue';
import { COPY_WAIT_MS, type QueuedChange, SILENCE_WAIT_MS } from '../queue/local-changes';
import { getLeftOut } from '../queue/send-change';
import { refreshAfter, reportLocalAnswer } from './offline-first-road';
import { type OperationOutcome, toLocalOutcome, unwrap } from './operation-outcome';
import type { RoadServices } from './road-services';

/** How long a form waits for what the server says, where that counts. The change is safe by then. */
const SERVER_WAIT_MS = 20_000;

interface Parts {
  local: Promise<OperationOutcome>;
  /** Gives nothing when the server was not asked. */
  network: Promise<OperationOutcome | undefined>;
}

interface Change extends QueuedChange<FetchResult> {
  uid: string;
  operation: Operation;
  /** Settles once the caller has its answer: true when that was a success. */
  isConfirmed: Promise<boolean>;
}

/**
 * Every change goes one way: into the queue, from there to the local copy and, with a network, at once to the server.
 * Only whose answer the form gets differs.
 */
export async function makeChange(
  services: RoadServices,
  operation: Operation,
  isDeviceFirst: boolean,
): Promise<FetchResult> {
  const { changes, context, dataSyncService, local } = services;
  const { promise: isConfirmed, resolve: confirm } = createOpenPromise<boolean>();
  const uid = getChangeUid(operation);
  const queued = changes.addToQueue(uid, operation, () =>
    local
      .executeOperationInOffline(operation)
      .catch((error: unknown) => answerUnknownDeletion(operation, error)),
  );
  const isOnline = context.networkStatus.isOnline();
  const parts: Parts = {
    local: toLocalOutcome(queued.applied),
    network: isOnline
      ? sendAtOnce(services, { ...queued, uid, operation, isConfirmed })
      : Promise.resolve(undefined),
  };
  try {
    const outcome = await chooseAnswer(parts, isDeviceFirst ? Promise.resolve() : waitForServer(context));
    if (isOnline && isDeviceFirst && outcome.source === 'offline')
      reportLocalAnswer(context, operation, outcome);
    const answer = unwrap(outcome);
    // Of an answer with errors the caller tells by itself.
    confirm(!hasResultErrors(answer));
    void followServer(services, operation, parts);
    // The form's web view closes with its answer, and the calendar beneath it reads the copy.
    if (outcome.source === 'online') await waitAtMost(context.clock, COPY_WAIT_MS, parts.local);
    return answer;
  } finally {
    confirm(false);
    if (!isOnline) void dataSyncService.backendSync.sendWaiting();
  }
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

/**
 * Where the server has no answer by the end of the patience, or none at all, the device's will do. What the device
 * refuses, the server may know all the same.
 */
async function chooseAnswer({ local, network }: Parts, patience: Promise<void>): Promise<OperationOutcome> {
  const fallBack = async () => {
    const outcome = await local;
    return outcome.state === 'fulfilled' ? outcome : ((await network) ?? outcome);
  };
  return Promise.race([
    patience.then(fallBack),
    network.then((outcome) => (outcome && outcome.state !== 'net-error' ? outcome : fallBack())),
  ]);
}

/** A connection can die without a word: nobody waits for its answer once the network is known to be gone. */
async function waitForServer({ clock, networkStatus }: OfflineContext): Promise<void> {
  const { promise: isGone, resolve } = createOpenPromise();
  const stopWatching = networkStatus.onReal((isOnline) => {
    if (!isOnline) resolve();
  });
  await waitAtMost(clock, SERVER_WAIT_MS, isGone);
  stopWatching();
}

/** The copy and the screens get what else the change has done on the server. */
async function followServer(services: RoadServices, operation: Operation, parts: Parts): Promise<void> {
  const [local, response] = await Promise.all([parts.local, parts.network]);
  if (response?.state === 'fulfilled' && local.state !== 'fulfilled')
    await services.dataSyncService.syncFromServer({ categories: ['caldav'] });
  else if (response) await refreshAfter(services, operation, response);
}

/** What is left to do when the call is over. */
type Remainder = 'nothing' | 'replay' | 'retry' | 'refusal';

/**
 * Holds the lock of the queue, so that no other tab sends the same change meanwhile. Gives nothing when the change has
 * to wait behind older ones; never fails.
 */
function sendAtOnce(services: RoadServices, change: Change): Promise<OperationOutcome | undefined> {
  const { context, dataSyncService, running, shadow } = services;
  const { operation } = change;
  const { promise: answered, resolve: answer } = createOpenPromise<OperationOutcome | undefined>();
  const deleteSavedMutation = running.saveRunningMutation(operation);

  const send = async (): Promise<Remainder> => {
    if (!(await isNext(services, change))) return 'replay';
    const outcome = await shadow.mutate(operation, change.uid);
    answer(outcome);
    return settle(services, change, outcome);
  };
  const finish = async (remainder: Remainder | null) => {
    answer(undefined);
    deleteSavedMutation();
    if (remainder === 'retry') dataSyncService.backendSync.retryLater();
    if (remainder === 'replay') await dataSyncService.backendSync.sendWaiting();
    if (remainder === 'refusal') {
      await dataSyncService.backendSync.notices.reportRefusals();
      await dataSyncService.syncFromServer({ categories: ['caldav'] });
    }
  };

  void shadow
    .changeInTurn(() => change.queued.then(() => context.withLock(ACTIONS_QUEUE_LOCK, send)))
    .catch((error: unknown): Remainder => {
      const logger = context.loggerSpace.scope('offline-first');
      const action = `offline-first:${operation.operationName}`;
      logger.error('unexpected error', { error });
      logger.tracer.error(error, 'offline-first', {
        keys: { action, isOnline: context.networkStatus.isOnline(), unexpected: 1 },
      });
      return 'retry';
    })
    .then(finish);
  return answered;
}

/** Whether no older change waits. One that the device has refused is not in the queue, and has only this chance. */
async function isNext({ changes }: RoadServices, { uid, applied, operation }: Change): Promise<boolean> {
  if ((await changes.getNext().catch(noop))?.uid === uid) return true;
  const isApplied = await applied.then(
    () => true,
    () => false,
  );
  if (isApplied) return false;
  const state = await changes.readPatiently(SILENCE_WAIT_MS.mutation).catch(noop);
  // Where the queue cannot be read, nothing can be replayed from it either.
  return !state || !(state.isWaiting || state.heldBack.isTiedTo(getOperationSubject(operation)));
}

/** A change that the caller was told has failed must not arrive later; one that was confirmed must. */
async function settle(
  { changes }: RoadServices,
  { uid, operation, applied, isConfirmed }: Change,
  outcome: OperationOutcome,
): Promise<Remainder> {
  const isRefused = outcome.state === 'error';
  const { operationName, query, variables } = operation;
  const leftOut = outcome.state === 'fulfilled' ? getLeftOut(outcome.data, query, variables) : [];
  const isWhole = outcome.state === 'fulfilled' && leftOut.length === 0;
  const isOwed = !isWhole && (await isConfirmed);
  // Without a verdict it stays in the queue. One that the device has refused has left it by itself, and is there again
  // only if the caller repeats it.
  if (outcome.state !== 'fulfilled' && !isRefused) return isOwed ? 'retry' : 'nothing';
  // What the device makes of it has to be undone, however late it does.
  if (isRefused) await applied.catch(noop);
  await changes.prepareLeaving(
    { uid, actionName: operationName, params: toQueueParams(operation) },
    { isRefused, isTold: !isOwed, leftOut },
  );
  await changes.remove(uid, operationName);
  return isWhole ? 'nothing' : 'refusal';
}
