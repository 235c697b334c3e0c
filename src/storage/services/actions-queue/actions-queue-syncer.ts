import { sleep } from '@/foundation/async';
import { isString } from '@/foundation/guards';
import { pageConsole } from '@/foundation/page';
import { type WithLock, withWebLock } from '@/storage/db';
import type { ActionsQueue, ActionsQueueItem } from './actions-queue';

export const ACTIONS_QUEUE_LOCK = 'daro-reza-foundation-actions-queue';

export const ActionsQueueErrorType = {
  /** The whole queue is dropped. */
  UnrecoverableError: 'UnrecoverableError',
  /** Tried again, then kept for the next run. */
  NetworkError: 'NetworkError',
  /** Tried again, then left to `whenLimit`. */
  RetryableError: 'RetryableError',
  /** Deleted as if it had been sent. */
  SuccessError: 'SuccessError',
  /** Kept, without another attempt. */
  IgnoreError: 'IgnoreError',
} as const;
export type ActionsQueueErrorType = (typeof ActionsQueueErrorType)[keyof typeof ActionsQueueErrorType];

export interface ActionsQueueItemResult<P = unknown> {
  item?: ActionsQueueItem<P>;
  result?: unknown;
  error?: unknown;
  errorType?: ActionsQueueErrorType;
}

export type ActionsQueueRunResult<P = unknown> =
  | { status: 'success'; result: ActionsQueueItemResult<P>[] }
  | { status: 'error'; result: ActionsQueueItemResult<P>[]; error: unknown }
  /** Another run is going on, here or in another tab. */
  | { status: 'progress' };

type FailureHandler<P, R> = (error: unknown, item: ActionsQueueItem<P>) => R | Promise<R>;

export interface ActionsQueueSyncerConfig<P> {
  queue: ActionsQueue<P>;
  syncToServer: (item: ActionsQueueItem<P>) => Promise<unknown>;
  /** A record in place of a kind is taken as the item's result. */
  errorClassifier: FailureHandler<P, ActionsQueueErrorType | ActionsQueueItemResult<P>>;
  retry: {
    /** Attempts on one item, the first included. */
    maxErrorRetries: number;
    retryDelay?: number;
    retryMaxDelay?: number;
    /** When absent, the whole queue is dropped and the run fails. */
    whenLimit?: FailureHandler<P, ActionsQueueItemResult<P>>;
  };
  logger?: { error(message: string, detail?: unknown): void };
  locksResourceName?: string;
  /** Unless false, what is added during a run waits for the next one. */
  pauseQueueOnSync?: boolean;
  withLock?: WithLock;
  sleep?: (milliseconds: number) => Promise<void>;
}

type Compaction<P> = Parameters<ActionsQueue<P>['compact']>[0];

/** Sends the actions of a queue to the server, one at a time and the oldest first. */
export class ActionsQueueSyncer<P = unknown> {
  /** Made on the item in hand. */
  private attempts = 0;

  constructor(private readonly config: ActionsQueueSyncerConfig<P>) {}

  async syncAll(compaction?: Compaction<P>): Promise<ActionsQueueRunResult<P>> {
    const { withLock = withWebLock, locksResourceName = ACTIONS_QUEUE_LOCK } = this.config;
    const run = await withLock(locksResourceName, () => this.run(compaction), { ifAvailable: true });
    return run ?? { status: 'progress' };
  }

  /** Takes no lock. */
  async syncItem(given?: ActionsQueueItem<P>): Promise<ActionsQueueItemResult<P>> {
    const item = given ?? (await this.config.queue.peek());
    if (!item) return {};
    try {
      return await this.attempt(item);
    } finally {
      this.attempts = 0;
    }
  }

  async dropQueue(): Promise<void> {
    await this.config.queue.dequeueAll();
  }

  pauseQueue(): void {
    if (this.config.pauseQueueOnSync ?? true) this.config.queue.pause();
  }

  async resumeQueue(): Promise<void> {
    if (this.config.pauseQueueOnSync ?? true) await this.config.queue.resume();
  }

  async handleSyncError(error: unknown, item: ActionsQueueItem<P>): Promise<ActionsQueueItemResult<P>> {
    const { errorClassifier, logger = pageConsole, queue, retry } = this.config;
    const errorType = await errorClassifier(error, item);
    if (!isString(errorType)) return errorType;
    logger.error(`Error [${errorType}] while syncing to backend:`, { error, item });

    const isAtLimit = this.attempts >= retry.maxErrorRetries;
    switch (errorType) {
      case ActionsQueueErrorType.NetworkError:
        if (isAtLimit) throw error;
        return this.attempt(item);
      case ActionsQueueErrorType.RetryableError:
        if (!isAtLimit) return this.attempt(item);
        return retry.whenLimit ? retry.whenLimit(error, item) : this.giveUp(error);
      case ActionsQueueErrorType.UnrecoverableError:
        return this.giveUp(error);
      case ActionsQueueErrorType.SuccessError:
        await queue.deleteItem(item);
        return { item, error, errorType };
      case ActionsQueueErrorType.IgnoreError:
        return { item, error, errorType };
      default:
        throw error;
    }
  }

  private async run(compaction: Compaction<P> | undefined): Promise<ActionsQueueRunResult<P>> {
    const { queue } = this.config;
    if (compaction) await queue.compact(compaction);
    this.pauseQueue();
    const result: ActionsQueueItemResult<P>[] = [];
    try {
      // Not counted before each item: that would take longer with every item of a long queue.
      let item = await queue.peek();
      while (item) {
        result.push(await this.syncItem(item));
        const next = await queue.peek();
        // One that stays at the head would be sent for ever.
        item = next?.uid === item.uid ? undefined : next;
      }
      return { status: 'success', result };
    } catch (error) {
      return { status: 'error', result, error };
    } finally {
      await this.resumeQueue();
    }
  }

  private async attempt(item: ActionsQueueItem<P>): Promise<ActionsQueueItemResult<P>> {
    const { queue, retry, syncToServer, sleep: wait = sleep } = this.config;
    const { retryDelay = 1000, retryMaxDelay = 3000 } = retry;
    if (this.attempts > 0) await wait(Math.min(this.attempts * retryDelay, retryMaxDelay));
    this.attempts += 1;
    let result: unknown;
    try {
      result = await syncToServer(item);
    } catch (error) {
      return this.handleSyncError(error, item);
    }
    await queue.deleteItem(item);
    return { item, result };
  }

  private async giveUp(error: unknown): Promise<never> {
    await this.dropQueue();
    throw error;
  }
}
