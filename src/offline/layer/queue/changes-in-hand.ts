import type { Operation } from '@apollo/client/core';
import { createOpenPromise } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { sleepOn, waitAtMost } from '../clock';
import type { MetaService } from '../meta/meta-service';
import type { OfflineContext } from '../offline-platform';
import { getChangeUid, type HttpQueueItem, type HttpQueueService, toQueueParams } from './http-queue';

/** How long an answer waits for the note about its change to go. */
const NOTE_WAIT_MS = 1000;
const NEXT_WRITE_MS = 5000;

/** Held by the page that is about to learn, or to tell the person, what becomes of the change. */
const getLockName = (uid: string) => `calendar-offline-in-hand-${uid}`;

/**
 * Changes that are asked of the server while a form waits for the answer. They are written down, since the page may end
 * before it comes, but are no part of the queue until then: the form decides what is done about a failure.
 */
export class ChangesInHand {
  constructor(
    private readonly queue: HttpQueueService,
    private readonly meta: MetaService,
    private readonly context: OfflineContext,
  ) {}

  /** The change is sent without waiting for the note: a slow database must not hold up the calendar online. */
  async keepWhile<T>(operation: Operation, send: () => Promise<T>): Promise<T> {
    const uid = getChangeUid(operation);
    const item = this.queue.makeItem(uid, operation.operationName, toQueueParams(operation));
    const { promise: ended, resolve: end } = createOpenPromise();
    const note = async () => {
      // A silent database may have taken it all the same.
      await this.meta.addInHand(item).catch(noop);
      await ended;
      await this.forget(uid);
    };
    const noted = this.context.withLock(getLockName(uid), note).catch(noop);
    try {
      return await send();
    } finally {
      end();
      // A form's web view closes with the answer, and the next page would take the change for one without.
      await waitAtMost(this.context.clock, NOTE_WAIT_MS, noted);
    }
  }

  /** Puts those whose page has ended into the queue, and gives them. */
  async takeOver(): Promise<HttpQueueItem[]> {
    const taken: HttpQueueItem[] = [];
    for (const { uid } of await this.meta.getInHand()) {
      const take = async () => {
        // Another page may have been here before.
        const item = (await this.meta.getInHand()).find((change) => change.uid === uid);
        if (!item) return;
        // Its page may have ended just after it had put it there itself.
        if (!(await this.queue.has(uid))) taken.push(await this.queue.insertItem(item));
        this.context.unsentFlag.set(true);
        await this.meta.deleteInHand(uid);
      };
      await this.context.withLock(getLockName(uid), take, { ifAvailable: true });
    }
    return taken;
  }

  /** Again and again: who has been told that a change has failed must not find it made later. */
  private async forget(uid: string): Promise<void> {
    const { clock } = this.context;
    await this.meta.deleteInHand(uid).catch(() => sleepOn(clock, NEXT_WRITE_MS).then(() => this.forget(uid)));
  }
}
