import { FROM_SERVER, withRequestId } from '@/client/graphql';
import { createOpenPromise, createTurns, sleep } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { createUuid } from '@/foundation/ids';
import { type Clock, openTab, type SharedFlag, systemClock } from '@/offline/layer/testing';
import type { SyncNoticeDetail } from '@/offline/status';
import type { SqlBridge, WithLock } from '@/storage/db';
import type { SqlHandler } from '../../sql';
import type { Change, Occurrence } from './calendar-model';
import type { Dice } from './dice';
import { LIST, LIST_VARIABLES, type ListAnswer, toMutation, toOccurrences, USER } from './requests';
import type { UnreliableNetwork } from './unreliable-network';

export interface Device {
  dice: Dice;
  database: SqlHandler;
  withLock: WithLock;
  unsentFlag: SharedFlag;
  network: UnreliableNetwork;
  isOfflineFirst: boolean;
  /** Until when the native database hears nothing, or its answers do not arrive. */
  silence: { before: number; after: number };
  /** Until when nothing more can be stored. */
  disk: { fullUntil: number };
}

export const SYNC_INTERVAL_MS = 60_000;

const FULL_DISK = { isError: true, error: { type: 'SQLITE', code: 13, text: 'database or disk is full' } };

const isWrite = (payload: object) =>
  'query' in payload && /^(INSERT|UPDATE|DELETE)/.test(String(payload.query));

/**
 * A page that may end at any moment. All that it does to the world goes through the database, the network, the locks
 * and its timers, so it ends by never hearing from them again; its locks are let go, as a browser would.
 */
export class MortalTab {
  readonly page;
  /** What the toast on its screen offers to do about changes that wait. */
  offer: SyncNoticeDetail | undefined;
  private readonly ended = createOpenPromise();
  /** Its forms want to know what the server has before they send a change. */
  private readonly asksFirst: boolean;
  private readonly turns = createTurns<'change'>();
  private callsLeft = Number.POSITIVE_INFINITY;

  constructor(
    { dice, database, withLock, unsentFlag, network, isOfflineFirst, silence, disk }: Device,
    onNotice: (notice: string) => void,
  ) {
    this.asksFirst = dice.percent(50);
    const clock: Clock = {
      now: systemClock.now,
      after: (milliseconds, run) => systemClock.after(milliseconds, () => this.isAlive && run()),
    };
    const sqlBridge: SqlBridge = {
      send: (type, payload) =>
        this.call(async () => {
          if (silence.before > Date.now()) await sleep(silence.before - Date.now());
          const isRefused = disk.fullUntil > Date.now() && isWrite(payload);
          const answer = isRefused ? FULL_DISK : await database.handle(type, payload);
          if (silence.after > Date.now()) await sleep(silence.after - Date.now());
          if (dice.percent(30)) await sleep(dice.pick([1, 2, 15]));
          return answer;
        }),
    };
    this.page = openTab({
      login: USER,
      clock,
      sqlBridge,
      unsentFlag: { get: unsentFlag.get, set: (value) => this.isAlive && unsentFlag.set(value) },
      isOnline: network.isUp,
      transport: (request) => this.call(() => network.send(request)),
      withLock: (name, work, options) => this.call(() => withLock(name, () => this.hold(work), options)),
      settings: {
        isOfflineFirst,
        defaultPrecacheOffset: 1,
        stepPauseMs: 100,
        caldavSyncIntervalMs: SYNC_INTERVAL_MS,
      },
      onNotice: (notice, detail) => {
        if (!this.isAlive) return;
        // The others have toasts of their own.
        if (['failed', 'over', 'success'].includes(notice))
          this.offer = notice === 'failed' ? detail : undefined;
        onNotice(notice);
      },
    });
    // The database of a page that has ended never opens.
    this.page.started.catch(noop);
  }

  get isAlive(): boolean {
    return this.callsLeft > 0;
  }

  /** Counts each call to the outside, and each answer. */
  endAfter(calls: number): void {
    this.callsLeft = Math.min(this.callsLeft, calls);
    if (!this.isAlive) this.ended.resolve();
  }

  async look(marks: object = {}, context: object = {}): Promise<Occurrence[]> {
    const { data } = await this.page.apolloClient.query<ListAnswer>({
      query: LIST,
      variables: { ...LIST_VARIABLES, ...marks },
      fetchPolicy: 'no-cache',
      context: { ...context, queryDeduplication: false },
    });
    return toOccurrences(data);
  }

  /** A save of an open event has one id for all of its attempts. */
  async make(change: Change, saveId = createUuid()): Promise<void> {
    const { apolloClient, offline } = this.page;
    const request = toMutation(change, USER);
    const send = async () => {
      await apolloClient.mutate({ ...request, fetchPolicy: 'no-cache', context: withRequestId(saveId) });
    };
    if (!this.asksFirst) return send();
    const askAndSend = async () => {
      await this.look({}, FROM_SERVER).catch(noop);
      await send();
    };
    await offline.changes.inHand.keepWhile(saveId, request, () => this.turns.take('change', askAndSend));
  }

  private async pass(): Promise<void> {
    this.endAfter(this.callsLeft - 1);
    if (!this.isAlive) await new Promise(noop);
  }

  private async call<T>(work: () => Promise<T>): Promise<T> {
    await this.pass();
    return work().finally(() => this.pass());
  }

  private async hold<T>(work: () => T | Promise<T>): Promise<T | null> {
    return this.isAlive ? Promise.race([work(), this.ended.promise.then(() => null)]) : null;
  }
}
