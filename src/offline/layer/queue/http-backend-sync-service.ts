import { gql } from '@apollo/client/core';
import type { GraphqlClient } from '@/client/graphql';
import { isServerError } from '@/client/http';
import { toIsoDateTime } from '@/foundation/dates';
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
import { sleepOn } from '../clock';
import type { OfflineContext } from '../offline-platform';
import type { HttpQueueItem, HttpQueueParams } from './http-queue';
import type { LocalChanges } from './local-changes';
import { isUnjudged, sendChange } from './send-change';

export type ReplayResult = ActionsQueueRunResult<HttpQueueParams>;

/** Sends the queued changes to the server in the order in which they were made. */
export class HttpBackendSyncService {
  private readonly logger: OfflineLogger;
  private readonly syncer: ActionsQueueSyncer<HttpQueueParams>;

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
        whenLimit: (error, item) => this.drop(error, item),
      },
      pauseQueueOnSync: false,
      logger: this.logger,
      withLock: context.withLock,
      sleep: (milliseconds) => sleepOn(context.clock, milliseconds),
    });
  }

  syncAll(): Promise<ReplayResult> {
    return this.syncer.syncAll();
  }

  /** Until whoever is sending now, in any tab, has done so or is gone. */
  async whenIdle(): Promise<void> {
    await this.context.withLock(ACTIONS_QUEUE_LOCK, noop);
  }

  private async syncToServer({ uid, ts, actionName, params }: HttpQueueItem): Promise<unknown> {
    if (!(await this.changes.isStillQueued(uid))) return undefined;
    this.logger.info('run sync to server', { uid, actionName, from: toIsoDateTime(new Date(ts)), params });
    return sendChange(this.apolloClient, this.context.clock, {
      uid,
      mutation: gql(params.query),
      variables: markBackendSync({ ...params.variables }),
    });
  }

  private async errorClassifier(error: unknown, item: HttpQueueItem): Promise<ActionsQueueErrorType> {
    // Trouble with the device's own database says nothing against the change either.
    if (isUnjudged(error) || error instanceof DatabaseError) return ActionsQueueErrorType.NetworkError;
    if (item.params.kind === 'graphql' && isServerError(error)) return ActionsQueueErrorType.RetryableError;
    await this.changes.noteRefusal(item.uid);
    return ActionsQueueErrorType.SuccessError;
  }

  private async drop(error: unknown, item: HttpQueueItem): Promise<ActionsQueueItemResult<HttpQueueParams>> {
    await this.changes.noteRefusal(item.uid);
    await this.changes.queue.deleteItem(item);
    return { item, error, errorType: ActionsQueueErrorType.IgnoreError };
  }
}
