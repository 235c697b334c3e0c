import type { Operation } from '@apollo/client/core';
import { createOpenPromise } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import type { OfflineLogger } from '@/offline/backend';
import type { ChangesInfo, MetaService } from '../meta/meta-service';
import type { OfflineContext } from '../offline-platform';
import { type HttpQueueService, toQueueParams } from './http-queue';

/** Whoever writes calendars or events to the local copy holds it. Nobody waits for the network meanwhile. */
const LOCAL_COPY_LOCK = 'calendar-offline-local-copy';

/** What the server sent is older than a change made on this device, and was not stored. */
export class UnsentChangesError extends Error {
  override readonly name = 'UnsentChangesError';

  constructor() {
    super('the local copy has changes that the answer does not know');
  }
}

export interface ChangesState extends ChangesInfo {
  /** Whether the queue holds anything, of this tab or another. */
  isWaiting: boolean;
}

export interface QueuedChange<T> {
  /** Settles once it is known whether the change is in the queue. Never fails. */
  queued: Promise<void>;
  /** When it fails, the change is in the queue no longer. */
  applied: Promise<T>;
}

/**
 * Keeps the queue and the local copy in step, over all tabs: a change is queued before it is applied, changes are
 * applied in the order of the queue, and no answer of the server is stored over one that the server did not know.
 */
export class LocalChanges {
  private readonly logger: OfflineLogger;

  constructor(
    readonly queue: HttpQueueService,
    private readonly meta: MetaService,
    private readonly context: OfflineContext,
  ) {
    this.logger = context.loggerSpace.scope('http-queue');
  }

  async read(): Promise<ChangesState> {
    // In this order: a change between the two reads shows in the queue now, or in the revision later.
    const info = await this.meta.getChangesInfo();
    const isWaiting = (await this.queue.length()) > 0;
    if (!isWaiting && this.context.unsentFlag.get()) this.lowerUnsentFlag().catch(noop);
    return { ...info, isWaiting };
  }

  /** To be called before a request whose answer is to be stored; gives what `storeAnswer` wants. */
  async getSettledRevision(): Promise<number> {
    const { revision, isWaiting } = await this.read();
    if (isWaiting) throw new UnsentChangesError();
    return revision;
  }

  /** Runs the write unless something was changed since that revision. */
  storeAnswer(revision: number, write: () => Promise<unknown>): Promise<void> {
    return this.alone(async () => {
      if ((await this.meta.getChangesInfo()).revision !== revision) throw new UnsentChangesError();
      await write();
    });
  }

  /** For a change that the server has already. */
  apply<T>(run: () => Promise<T>): Promise<T> {
    return this.alone(() => this.raiseAndRun(run));
  }

  addToQueue<T>(uid: string, operation: Operation, run: () => Promise<T>): QueuedChange<T> {
    const params = toQueueParams(operation);
    const { promise: queued, resolve: markQueued } = createOpenPromise();
    const applied = this.alone(async () => {
      const { operationName } = operation;
      // First: a page that ends in between must not leave a change that nobody looks for.
      this.context.unsentFlag.set(true);
      const item = await this.report(operationName, this.queue.add(uid, operationName, params));
      markQueued();
      this.logger.info('added', item);
      try {
        return await this.raiseAndRun(run);
      } catch (error) {
        await this.remove(uid, operationName);
        throw error;
      } finally {
        this.queue.length().then((length) => this.countQueue(length), noop);
      }
    });
    applied.catch(markQueued);
    return { queued, applied };
  }

  /** Waits for a change that is being applied: one that the device refuses must not go out. */
  isStillQueued(uid: string): Promise<boolean> {
    return this.alone(() => this.queue.has(uid));
  }

  /** Never fails: what stays is sent again under the same id, which does no harm. */
  async remove(uid: string, operationName: string): Promise<void> {
    await this.report(operationName, this.queue.delete([uid])).then(
      () => this.logger.info('deleted', { uid }),
      noop,
    );
  }

  /** Comes before the change leaves the queue, so that a page that ends in between forgets nothing. */
  noteRefusal(uid: string): Promise<void> {
    return this.meta.patchChangesInfo(({ refused }) => ({ refused: [...new Set([...refused, uid])] }));
  }

  forgetRefusals(uids: readonly string[]): Promise<void> {
    return this.meta.patchChangesInfo(({ refused }) => ({
      refused: refused.filter((uid) => !uids.includes(uid)),
    }));
  }

  countQueue(length: number): void {
    this.context.sendStatistic('offline_queue_length', { i: { length } });
  }

  private lowerUnsentFlag(): Promise<void> {
    return this.alone(async () => {
      if ((await this.queue.length()) === 0) this.context.unsentFlag.set(false);
    });
  }

  private async raiseAndRun<T>(run: () => Promise<T>): Promise<T> {
    await this.meta.patchChangesInfo(({ revision }) => ({ revision: revision + 1 }));
    return run();
  }

  private async alone<T>(work: () => Promise<T>): Promise<T> {
    const held = await this.context.withLock(LOCAL_COPY_LOCK, async () => ({ result: await work() }));
    if (!held) throw new Error(`The lock "${LOCAL_COPY_LOCK}" was not granted`);
    return held.result;
  }

  private async report<T>(operationName: string, work: Promise<T>): Promise<T> {
    try {
      return await work;
    } catch (error) {
      this.logger.error('error', { error, operationName });
      this.logger.tracer.error(error, 'offline-http-queue', {
        ignore: ['network'],
        keys: { operationName, isOnline: this.context.networkStatus.isOnline() },
      });
      throw error;
    }
  }
}
