import { getOperationName } from '@apollo/client/utilities';
import { once } from 'es-toolkit';
import type { SentChange } from '@/client/graphql';
import { getRefusalType } from '@/client/http';
import { createOpenPromise } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { sleepOn, waitAtMost } from '../clock';
import type { MetaService } from '../meta/meta-service';
import type { OfflineContext } from '../offline-platform';
import { type HttpQueueService, toQueueParams } from './http-queue';

/** How long an answer waits for the note about its change to go. */
const NOTE_WAIT_MS = 1000;
const NEXT_WRITE_MS = 5000;

/** Held by the page that is about to learn, or to tell the person, what becomes of the change. */
const getLockName = (uid: string) => `calendar-offline-in-hand-${uid}`;

interface Note {
  ts: number;
  /** Takes it away. */
  forget: () => Promise<unknown>;
}

/**
 * Changes that a form is making. They are written down, since the page may end before the server has answered, or has even
 * been asked, but are no part of the queue until then: the form decides what is done about a failure.
 */
export class ChangesInHand {
  /** By the uids of the changes. */
  private readonly notes = new Map<string, Note>();

  constructor(
    private readonly queue: HttpQueueService,
    private readonly meta: MetaService,
    private readonly context: OfflineContext,
  ) {}

  /**
   * The work goes on without waiting for the note: a slow database must not hold up the calendar online. A form has to ask
   * this and that before it sends a change, and tells of it before. The request, which has the same uid, comes here again.
   */
  async keepWhile<T>(
    uid: string,
    change: SentChange | Promise<SentChange>,
    work: () => Promise<T>,
  ): Promise<T> {
    const known = this.notes.get(uid);
    const { forget } = known ?? this.write(uid, change);
    try {
      const answer = await work();
      await forget();
      return answer;
    } catch (error) {
      // Who hears of the failure takes the note away. From a page that ends the person would not, and the change be lost.
      if (!getRefusalType(error)) await this.context.whenStaying();
      // The form may try again.
      if (!known) await forget();
      throw error;
    }
  }

  /** When it was begun: its place among those that are made beside it. */
  getTime(uid: string): number | undefined {
    return this.notes.get(uid)?.ts;
  }

  /** Puts those whose page has ended into the queue and has them applied. Gives whether there were any. */
  async takeOver(apply: (uid: string) => Promise<void>): Promise<boolean> {
    let isAny = false;
    for (const { uid } of await this.meta.getInHand()) {
      const take = async () => {
        // Another page may have been here before.
        const item = (await this.meta.getInHand()).find((change) => change.uid === uid);
        if (!item) return;
        // Its page may have put it there itself, and ended before the copy had it.
        if (!(await this.queue.has(uid))) await this.queue.insertItem(item);
        this.context.unsentFlag.set(true);
        isAny = true;
        await apply(uid);
        // Last: this page may end, too.
        await this.meta.deleteInHand(uid);
      };
      await this.context.withLock(getLockName(uid), take, { ifAvailable: true });
    }
    return isAny;
  }

  private write(uid: string, change: SentChange | Promise<SentChange>): Note {
    const { clock, withLock } = this.context;
    const ts = this.queue.takeTime();
    const toItem = ({ mutation, variables }: SentChange) => {
      const params = toQueueParams({ query: mutation, variables });
      return this.queue.makeItem(uid, getOperationName(mutation) ?? '', params, ts);
    };
    const { promise: ended, resolve: end } = createOpenPromise();
    const note = async () => {
      // Within the tap if possible: the page may end before it gets another turn.
      const item = change instanceof Promise ? await change.then(toItem, noop) : toItem(change);
      if (!item) return;
      // A silent database may have taken it all the same.
      await this.meta.addInHand(item).catch(noop);
      await ended;
      await this.erase(uid);
    };
    const { promise: noted, resolve: follow } = createOpenPromise();
    // Asked for first, it is held before anybody can read the note, which need not wait to hear of it.
    withLock(getLockName(uid), () => noted).catch(noop);
    follow(note().catch(noop));
    const forget = once(() => {
      this.notes.delete(uid);
      end();
      // A form's web view closes with the answer, and the next page would take the change for one without.
      return waitAtMost(clock, NOTE_WAIT_MS, noted);
    });
    const written = { ts, forget };
    this.notes.set(uid, written);
    return written;
  }

  /** Again and again: who has been told that a change has failed must not find it made later. */
  private async erase(uid: string): Promise<void> {
    const { clock } = this.context;
    await this.meta.deleteInHand(uid).catch(() => sleepOn(clock, NEXT_WRITE_MS).then(() => this.erase(uid)));
  }
}
