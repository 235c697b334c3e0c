import { type DefaultContext, gql } from '@apollo/client/core';
import type { GraphqlClient } from '@/client/graphql';
import { isTransportFailure } from '@/client/http';
import { ReplannedError } from '@/client/models';
import { createOpenPromise } from '@/foundation/async';
import { toIsoDateTime } from '@/foundation/dates';
import { isAbortError } from '@/foundation/errors';
import { noop } from '@/foundation/functions';
import type { OfflineLogger } from '@/offline/backend';
import { markBackendSync } from '@/offline/backend/operations';
import { DatabaseError } from '@/storage/db';
import {
  ACTIONS_QUEUE_LOCK,
  ActionsQueueErrorType,
  type ActionsQueueItemResult,
  type ActionsQueueRunResult,
  ActionsQueueSyncer,
} from '@/storage/services/actions-queue';
import { waitAtMost } from '../clock';
import type { OfflineContext } from '../offline-platform';
import { FetchCalendarsEtags } from '../prefetch/sync-documents.generated';
import { type HttpQueueItem, type HttpQueueParams, withoutFormer } from './http-queue';
import type { LocalChanges } from './local-changes';
import { fetchOtherCalendar } from './move-new-event';
import { OwnWrites } from './own-writes';
import {
  callInTime,
  getLeftOut,
  getRefusalNotice,
  getVerdict,
  SEND_TIMEOUT_MS,
  sendChange,
} from './send-change';

export type ReplayResult = ActionsQueueRunResult<HttpQueueParams>;
type ItemResult = ActionsQueueItemResult<HttpQueueParams>;

/** After so many in a row it is not the changes that are at fault. The others get their turn in the next round. */
const MOST_FAILURES_IN_A_ROW = 3;
/** A change that is held back is told of, and a short gap in the network is no news. */
const FIRST_PAUSE_MS = 3000;
const LONGEST_PAUSE_MS = 6000;
/** Where the server hangs on every change, a long queue would keep other people's events away for as many minutes. */
const FIRST_TIMEOUT_MS = 20_000;

/**
 * Sends the queued changes to the server in the order in which they were made. One without a verdict after several
 * attempts is held back, and the others go on.
 */
export class HttpBackendSyncService {
  private readonly logger: OfflineLogger;
  private readonly syncer: ActionsQueueSyncer<HttpQueueParams>;
  /** Uids of changes that have run out of time. */
  private readonly slow = new Set<string>();
  private readonly ownWrites = new OwnWrites();

  constructor(
    private readonly apolloClient: GraphqlClient,
    private readonly changes: LocalChanges,
    private readonly context: OfflineContext,
  ) {
    this.logger = context.loggerSpace.scope('http-sync');
    this.syncer = new ActionsQueueSyncer({
      queue: changes.queue,
      syncToServer: (item) => this.syncToServer(item),
      errorClassifier: (error, item) => this.errorClassifier(error, item),
      retry: {
        maxErrorRetries: context.settings.maxReplayAttempts,
        retryDelay: FIRST_PAUSE_MS,
        retryMaxDelay: LONGEST_PAUSE_MS,
        whenLimit: (error, item) => this.holdBack(error, item),
      },
      pauseQueueOnSync: false,
      logger: this.logger,
      withLock: context.withLock,
      sleep: (milliseconds) => this.pause(milliseconds),
    });
  }

  /** Hurried, it also tries those whose pause is not over. */
  async syncAll({ isHurried = false } = {}): Promise<ReplayResult> {
    const run = await this.context.withLock(ACTIONS_QUEUE_LOCK, () => this.run(isHurried), {
      ifAvailable: true,
    });
    return run ?? { status: 'progress' };
  }

  /** Until whoever is sending now, in any tab, has done so or is gone. */
  async whenIdle(): Promise<void> {
    await this.context.withLock(ACTIONS_QUEUE_LOCK, noop);
  }

  private async run(isHurried: boolean): Promise<ReplayResult> {
    const result: ItemResult[] = [];
    /** Still in the queue. */
    const tried: string[] = [];
    let failuresInARow = 0;
    try {
      let item = await this.changes.getNext({ isHurried });
      while (item) {
        const itemResult = await this.syncer.syncItem(item);
        result.push(itemResult);
        const isKept = itemResult.errorType === ActionsQueueErrorType.IgnoreError;
        failuresInARow = isKept ? failuresInARow + 1 : 0;
        if (isKept) tried.push(item.uid);
        if (failuresInARow >= MOST_FAILURES_IN_A_ROW) throw itemResult.error;
        item = await this.changes.getNext({ isHurried, but: tried });
      }
      return { status: 'success', result };
    } catch (error) {
      return { status: 'error', result, error };
    }
  }

  private async syncToServer(item: HttpQueueItem): Promise<unknown> {
    const { uid, ts, actionName, params } = item;
    if (!(await this.changes.isStillQueued(uid))) return undefined;
    if (await this.changes.leaveToNextAnswer(item)) return this.changes.prepareLeaving(item);
    this.logger.info('run sync to server', {
      uid,
      actionName,
      from: toIsoDateTime(new Date(ts)),
      params: withoutFormer(params),
    });
    const mutation = gql(params.query);
    try {
      const { data, notice, movedTo } = await sendChange(this.apolloClient, this.context.clock, {
        uid,
        mutation,
        variables: markBackendSync({ ...params.variables }),
        timezone: params.timezone,
        madeAt: params.madeAt ?? ts,
        former: params.isWithdrawal ? undefined : (params.seen ?? params.former),
        ownWrites: this.ownWrites,
        isOfOwnSeries: params.isOfOwnSeries,
        timeoutMs: this.slow.has(uid) ? SEND_TIMEOUT_MS : FIRST_TIMEOUT_MS,
        isDispensable: async () => !(await this.changes.isBuiltOn(item)),
      });
      const leftOut = getLeftOut(data, mutation, params.variables);
      await this.changes.prepareLeaving(item, { leftOut, notice, movedTo });
      return data;
    } catch (error) {
      const isRefused = getVerdict(error, actionName) === 'refused';
      const calendar = isRefused && (await fetchOtherCalendar(this.apolloClient, this.context.clock, item));
      if (!calendar) throw error;
      this.logger.warn('new event goes to another calendar', { uid, calendar: calendar.uid, error });
      // There its turn comes again at once.
      return this.changes.moveNewEvent(item, calendar);
    }
  }

  /** Ends early when the network returns: what has failed for lack of it holds up all others, and the screens. */
  private pause(milliseconds: number): Promise<void> {
    const { clock, networkStatus } = this.context;
    const { promise, resolve } = createOpenPromise();
    let isToldAnew = false;
    const stopListening = networkStatus.onReal((isOnline) => {
      if (isOnline && isToldAnew) resolve();
    });
    isToldAnew = true;
    return waitAtMost(clock, milliseconds, promise).finally(stopListening);
  }

  private async isServerInReach(): Promise<boolean> {
    const ask = (context: DefaultContext) =>
      this.apolloClient.query({
        query: FetchCalendarsEtags,
        variables: markBackendSync({}),
        fetchPolicy: 'no-cache',
        context: { ...context, queryDeduplication: false },
      });
    return callInTime(this.context.clock, ask, FIRST_TIMEOUT_MS).then(
      () => true,
      (error: unknown) => !isTransportFailure(error),
    );
  }

  private async errorClassifier(
    error: unknown,
    item: HttpQueueItem,
  ): Promise<ActionsQueueErrorType | ItemResult> {
    const verdict = getVerdict(error, item.actionName);
    if (verdict === 'refused') {
      await this.changes.prepareLeaving(item, {
        isRefused: true,
        notice: getRefusalNotice(error, item.actionName),
        isTold: item.params.isWithdrawal,
        news: error instanceof ReplannedError ? error.times : [],
      });
      return ActionsQueueErrorType.SuccessError;
    }
    if (verdict === 'done before') {
      await this.changes.prepareLeaving(item);
      await this.changes.queue.deleteItem(item);
      return { item };
    }
    // Trouble with the device's own database says nothing of the change, and neither does a missing network.
    if (error instanceof DatabaseError || !this.context.networkStatus.isRealOnline())
      return ActionsQueueErrorType.NetworkError;
    // A request that hangs has held up the others for long enough. What needs its time gets more of it later.
    if (isAbortError(error)) this.slow.add(item.uid);
    const hadItsTurns = isAbortError(error) || (await this.changes.isStuck(item.uid));
    return hadItsTurns ? this.holdBack(error, item) : ActionsQueueErrorType.RetryableError;
  }

  /** Ends the round where it is not about the change: behind the login page of a hotel nothing reaches the server. */
  private async holdBack(error: unknown, item: HttpQueueItem): Promise<ItemResult> {
    if (isTransportFailure(error) && !(await this.isServerInReach())) throw error;
    await this.changes.holdBack(item.uid);
    return { item, error, errorType: ActionsQueueErrorType.IgnoreError };
  }
}
