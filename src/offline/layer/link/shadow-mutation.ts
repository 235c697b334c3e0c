import type { FetchResult, Operation } from '@apollo/client/core';
import { createOpenPromise } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { ACTIONS_QUEUE_LOCK } from '@/storage/services/actions-queue';
import { getOperationSubject } from '../queue/change-subject';
import { toQueueParams } from '../queue/http-queue';
import { type QueuedChange, SILENCE_WAIT_MS } from '../queue/local-changes';
import { getChosenCalendar } from '../queue/move-new-event';
import { getLeftOut, getRefusalNotice } from '../queue/send-change';
import { reportFailure } from '../report-failure';
import type { OperationOutcome } from './operation-outcome';
import type { RoadServices } from './road-services';

interface ShadowMutation extends QueuedChange<FetchResult> {
  uid: string;
  operation: Operation;
  /** Settles once the caller has its answer: true when that was a success. */
  isConfirmed: Promise<boolean>;
}

/** What is left to do when the call is over. */
type Remainder = 'nothing' | 'replay' | 'retry' | 'refusal';

/** Whether no older change waits. One that the device has refused is not in the queue, and has only this chance. */
async function isNext(
  { changes }: RoadServices,
  { uid, applied, operation }: ShadowMutation,
): Promise<boolean> {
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
  change: ShadowMutation,
  outcome: OperationOutcome,
): Promise<Remainder> {
  const isRefused = outcome.state === 'error';
  const { query, variables } = change.operation;
  const leftOut = outcome.state === 'fulfilled' ? getLeftOut(outcome.data, query, variables) : [];
  const movedTo = outcome.state === 'fulfilled' ? outcome.movedTo : undefined;
  const notice =
    outcome.state === 'fulfilled'
      ? outcome.notice
      : getRefusalNotice(outcome.data, change.operation.operationName);
  const isWhole = outcome.state === 'fulfilled' && leftOut.length === 0 && !notice && movedTo === undefined;
  const isOwed = !isWhole && (await change.isConfirmed);
  // Without a verdict it stays in the queue. One that the device has refused has left it by itself, and is there again
  // only if the caller repeats it.
  if (outcome.state !== 'fulfilled' && !isRefused) return isOwed ? 'retry' : 'nothing';
  const left = {
    uid: change.uid,
    actionName: change.operation.operationName,
    params: toQueueParams(change.operation),
  };
  // Sent from the queue, it may find another calendar.
  if (isRefused && isOwed && getChosenCalendar(left)) return 'replay';
  // What the device makes of it has to be undone, however late it does.
  if (isRefused) await change.applied.catch(noop);
  await changes.prepareLeaving(left, {
    isRefused,
    notice,
    movedTo,
    isTold: !isOwed || Boolean(change.operation.getContext().isRefusalTold),
    leftOut,
  });
  await changes.remove(change.uid, change.operation.operationName);
  return isWhole ? 'nothing' : 'refusal';
}

/**
 * The network part of a change on the offline-first road. It holds the replay's lock, so that no other tab sends
 * the same change meanwhile. Gives nothing when the change has to wait behind older ones; never fails.
 */
export function sendShadowMutation(
  services: RoadServices,
  change: ShadowMutation,
): Promise<OperationOutcome | undefined> {
  const { context, dataSyncService, running, shadow } = services;
  const answered = createOpenPromise<OperationOutcome | undefined>();
  const deleteSavedMutation = running.saveRunningMutation(change.operation);

  const send = async (): Promise<Remainder> => {
    if (!(await isNext(services, change))) return 'replay';
    const outcome = await shadow.mutate(change.operation, change.uid);
    answered.resolve(outcome);
    return settle(services, change, outcome);
  };
  const finish = async (remainder: Remainder | null) => {
    answered.resolve(undefined);
    deleteSavedMutation();
    if (remainder === 'retry') dataSyncService.backendSync.retryLater();
    if (remainder === 'replay') await dataSyncService.backendSync.sendWaiting();
    if (remainder === 'refusal') {
      await dataSyncService.backendSync.reportRefusals();
      await dataSyncService.syncFromServer({
        categories: ['caldav'],
        updateView: true,
        updateViewImmediately: true,
      });
    }
  };

  void shadow
    .changeInTurn(() => change.queued.then(() => context.withLock(ACTIONS_QUEUE_LOCK, send)))
    .catch((error: unknown): Remainder => {
      reportFailure(context, context.loggerSpace.scope('offline-first'), 'unexpected error', error, {
        issueKey: 'offline-first',
        keys: { action: `offline-first:${change.operation.operationName}`, unexpected: 1 },
      });
      return 'retry';
    })
    .then(finish);
  return answered.promise;
}
