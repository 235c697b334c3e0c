import { partition } from 'es-toolkit';
import { noop } from '@/foundation/functions';
import type { OfflineLogger } from '@/offline/backend';
import { ActionsQueueErrorType } from '@/storage/services/actions-queue';
import { sleepOn } from '../clock';
import type { RefusedChange } from '../meta/meta-service';
import type { OfflineContext } from '../offline-platform';
import type { HttpBackendSyncService, ReplayResult } from '../queue/http-backend-sync-service';
import type { ChangesState, LocalChanges } from '../queue/local-changes';
import { getPauseMs, HeldBack, type StuckChanges } from '../queue/sending-plan';

const FIRST_RETRY_MS = 5000;
const LONGEST_RETRY_MS = 60_000;
/** A web view that closes sooner has shown its toast to nobody, and leaves the telling to the next. */
const NOTICE_SEEN_MS = 5000;
/** Each form is a web view of its own, and need not tell at once what the calendar beneath it has told long ago. */
const OLD_NEWS_AFTER_MS = 30_000;
/** A change that hangs is no reason to call the calendar offline for longer. */
const LONGEST_VIEW_HOLD_MS = 15_000;

type ItemResult = FinishedReplay['result'][number];
type FinishedReplay = Exclude<ReplayResult, { status: 'progress' }>;

interface BackendSyncInit {
  changes: LocalChanges;
  httpBackendSyncService: HttpBackendSyncService;
  /** A full sync that ends with a refresh of the screens. Never fails. */
  syncAllData: () => Promise<void>;
}

interface RoundOptions {
  /** The calendar shows itself offline until it has caught up, and tells how that went. */
  isOpen?: boolean;
  /** Also tries the changes whose pause is not over. */
  isHurried?: boolean;
}

interface ViewHold {
  hold(): void;
  release(): void;
}

/**
 * Sees to it that queued changes reach the server, and tells the person how that went. The return of the network
 * does so openly. All other rounds are quiet, and speak only of trouble or of its end.
 */
export class BackendSync {
  private readonly logger: OfflineLogger;
  private readonly toldRefusals = new Set<string>();
  /** Of which the last toast about a delay speaks. It could name none if the database was silent. */
  private toldStuck = new Set<string>();
  private toldTitles: readonly string[] = [];
  private readonly replays = new Set<Promise<unknown>>();
  private rounds = 0;
  private viewHolders = 0;
  private retryDelayMs = FIRST_RETRY_MS;
  private cancelRetry: (() => void) | undefined;
  /** For the changes that are held back. It keeps no others waiting. */
  private cancelWake = noop;
  private isDelayShown = false;
  private isDisposed = false;
  private tellsOldNews = false;
  private stopListening = noop;

  constructor(
    private readonly init: BackendSyncInit,
    private readonly context: OfflineContext,
  ) {
    this.logger = context.loggerSpace.scope('offline-data-sync');
  }

  /** Ends with the round that the present state of the network calls for. */
  start(): Promise<void> {
    let round = Promise.resolve();
    let wasOffline = false;
    this.stopListening = this.context.networkStatus.onReal((isOnline) => {
      if (isOnline) round = this.catchUp({ isOpen: true, isHurried: wasOffline });
      wasOffline = !isOnline;
    });
    this.context.clock.after(OLD_NEWS_AFTER_MS, () => {
      this.tellsOldNews = true;
      void this.sendWaiting();
    });
    return round;
  }

  dispose(): void {
    this.isDisposed = true;
    this.stopListening();
    this.stopRetry();
    this.cancelWake();
  }

  /** Acts on what somebody has just read of the queue. */
  attendTo(state: ChangesState): void {
    this.goOnWith(state);
    this.wakeFor(state);
    this.tellOfStuck(state);
    if (this.isDelayShown && this.rounds === 0 && !state.isWaiting && state.heldBack.isEmpty) this.endDelay();
  }

  /** Sends what waits, unless a round is running or due. Never fails. */
  async sendWaiting(): Promise<void> {
    if (this.maySend()) await this.init.changes.read().then((state) => this.attendTo(state), noop);
  }

  /** Until the changes that wait have had their chance. Never fails. */
  async whenSent(): Promise<void> {
    if (!this.context.networkStatus.isRealOnline()) return;
    await this.sendWaiting();
    await Promise.allSettled(this.replays);
  }

  /** Another round after a pause, which grows for as long as the rounds fail. */
  retryLater(): void {
    if (this.cancelRetry || this.isDisposed) return;
    this.cancelRetry = this.context.clock.after(this.retryDelayMs, () => {
      this.cancelRetry = undefined;
      if (this.context.networkStatus.isRealOnline()) void this.catchUp();
    });
    this.retryDelayMs = Math.min(this.retryDelayMs * 2, LONGEST_RETRY_MS);
  }

  /** The server has been reached, and nothing waits for it. */
  resetRetryDelay(): void {
    this.retryDelayMs = FIRST_RETRY_MS;
  }

  /** Tells of the changes that will never arrive, whichever tab has sent them. Gives whether there are any. */
  async reportRefusals(): Promise<boolean> {
    const { changes } = this.init;
    const state = await changes.read().catch(noop);
    const refused = state?.refused.filter(({ uid }) => !this.toldRefusals.has(uid)) ?? [];
    if (refused.length === 0) return false;
    for (const { uid } of refused) this.toldRefusals.add(uid);
    // Not waited for: nobody may be looking at this page for hours.
    this.tellRefusals(refused).catch(noop);
    return true;
  }

  /** One web view is enough. The next one tells it again only if this one closes before anybody can have read it. */
  private async tellRefusals(refused: readonly RefusedChange[]): Promise<void> {
    const { clock, showSyncNotice, whenVisible, withLock } = this.context;
    await whenVisible();
    await withLock('calendar-offline-refusals', async () => {
      const state = await this.init.changes.read().catch(noop);
      const untold = refused.filter(({ uid }) => state?.refused.some((other) => other.uid === uid) ?? true);
      if (untold.length === 0 || this.isDisposed) return;
      const [partial, whole] = partition(untold, ({ leftOut }) => leftOut !== undefined);
      if (whole.length > 0) showSyncNotice('refused', { titles: whole.flatMap(({ title }) => title ?? []) });
      if (partial.length > 0)
        showSyncNotice('partial', { leftOut: partial.flatMap(({ leftOut }) => leftOut ?? []) });
      await sleepOn(clock, NOTICE_SEEN_MS);
      await this.forgetRefusals(untold.map(({ uid }) => uid));
    });
  }

  /** Again and again until it is written down, or the next page would tell the same. */
  private async forgetRefusals(uids: readonly string[]): Promise<void> {
    if (this.isDisposed) return;
    await this.init.changes.forgetRefusals(uids).catch(() => {
      this.context.clock.after(LONGEST_RETRY_MS, () => void this.forgetRefusals(uids));
    });
  }

  private goOnWith({ isWaiting, refused }: ChangesState): void {
    if (!this.maySend()) return;
    if (isWaiting || refused.some(({ uid }) => !this.toldRefusals.has(uid))) void this.catchUp();
  }

  private maySend(): boolean {
    const isBusy = this.replays.size > 0 || this.cancelRetry !== undefined;
    return !isBusy && !this.isDisposed && this.context.networkStatus.isRealOnline();
  }

  private stopRetry(): void {
    this.cancelRetry?.();
    this.cancelRetry = undefined;
  }

  /** Another web view has sent, or given up, what this one still calls late. */
  private endDelay(): void {
    this.tellEnd('over');
    void this.init.syncAllData();
  }

  private async catchUp(options: RoundOptions = {}): Promise<void> {
    this.rounds += 1;
    await this.runRound(options).finally(() => {
      this.rounds -= 1;
    });
  }

  private async runRound({ isOpen = false, isHurried = false }: RoundOptions): Promise<void> {
    this.stopRetry();
    const view = isOpen ? this.createViewHold() : undefined;
    const running = this.replay(isHurried, view);
    this.replays.add(running);
    const replay = await running;
    this.replays.delete(running);
    if (replay?.status === 'error') this.retryLater();
    // Something may have been queued since the replay's last look.
    this.init.changes.read().then((state) => this.goOnWith({ ...state, refused: [] }), noop);

    // Where no replay of this page has a word to say, a refusal need not wait for the sync.
    if (!replay) await this.reportRefusals();
    const isLate = await this.reportDelay(replay, { isOpen, isHurried });
    const isNews = ({ errorType }: ItemResult) => errorType !== ActionsQueueErrorType.IgnoreError;
    if (isOpen || !replay || replay.result.some(isNews)) await this.init.syncAllData();
    view?.release();
    await this.reportEnd(replay, { isOpen, isLate });
  }

  /** Gives nothing when there was nothing to send, or somebody else did. */
  private async replay(isHurried: boolean, view?: ViewHold): Promise<FinishedReplay | undefined> {
    const { changes, httpBackendSyncService } = this.init;
    const length = await changes.queue.length().catch(noop);
    if (length !== undefined) changes.countQueue(length);
    if (!length || !(await changes.getNext({ isHurried }).catch(noop))) return undefined;

    view?.hold();
    const replay = await httpBackendSyncService
      .syncAll({ isHurried })
      .catch((error: unknown): ReplayResult => ({ status: 'error', result: [], error }));
    if (replay.status !== 'progress') return replay;

    this.logger.info('skip backend sync - already in progress');
    view?.release();
    // The other tab may end before it is done.
    await httpBackendSyncService.whenIdle().catch(noop);
    // Nor does it try those whose pause is not over, which the person has asked for.
    return isHurried && !view ? this.replay(isHurried) : undefined;
  }

  private createViewHold(): ViewHold {
    const { clock, networkStatus } = this.context;
    let stopTimer: (() => void) | undefined;
    const release = () => {
      if (!stopTimer) return;
      stopTimer();
      stopTimer = undefined;
      this.viewHolders -= 1;
      if (this.viewHolders === 0) networkStatus.resetForcedViewStatus();
    };
    const hold = () => {
      stopTimer = clock.after(LONGEST_VIEW_HOLD_MS, release);
      this.viewHolders += 1;
      networkStatus.forceViewStatus('offline');
    };
    return { hold, release };
  }

  /** Another round once the first of those that are held back may be tried again. */
  private wakeFor({ stuck }: ChangesState): void {
    this.cancelWake();
    const now = this.context.clock.now();
    const pausesMs = Object.values(stuck).map((change) => getPauseMs(change, now));
    if (pausesMs.length === 0 || this.isDisposed) return;
    const pauseMs = Math.max(Math.min(...pausesMs), FIRST_RETRY_MS);
    // A round that is under way or due ends here again, and so does the return of the network.
    this.cancelWake = this.context.clock.after(pauseMs, () => void (this.maySend() && this.catchUp()));
  }

  /** Gives whether changes still wait that have had their chance. */
  private async reportDelay(
    replay: FinishedReplay | undefined,
    { isOpen, isHurried }: Required<RoundOptions>,
  ): Promise<boolean> {
    const state = await this.init.changes.read().catch(noop);
    if (state) this.wakeFor(state);
    const { heldBack = new HeldBack(), stuck, isWaiting = true } = state ?? {};
    // What has failed may have been given up meanwhile.
    if (heldBack.isEmpty && !(isWaiting && replay?.status === 'error')) return false;
    // Whoever has just asked for another attempt wants to know.
    if (isHurried || (heldBack.isEmpty && (isOpen || !this.isDelayShown))) this.tellDelay(heldBack, stuck);
    else if (state) this.tellOfStuck(state);
    return true;
  }

  private async reportEnd(
    replay: FinishedReplay | undefined,
    { isOpen, isLate }: { isOpen: boolean; isLate: boolean },
  ): Promise<void> {
    const refused =
      replay?.result.filter(({ errorType }) => errorType === ActionsQueueErrorType.SuccessError) ?? [];
    if (refused.length > 0) this.logger.error('backend sync refused', { refused });
    const isRefusalShown = await this.reportRefusals();
    if (replay) this.count(replay, !isLate && refused.length === 0);
    // Another round may have had less luck meanwhile.
    const state = await this.init.changes.read().catch(noop);
    if (isLate || !state?.heldBack.isEmpty) return;
    if (replay) this.resetRetryDelay();
    const isRefused = refused.length > 0 || isRefusalShown;
    const isNews = isOpen && replay?.status === 'success' && !isRefused;
    // What was refused has had its own words; those of the delay must not stay beside them.
    if (this.isDelayShown ? !state.isWaiting : isNews) this.tellEnd(isRefused ? 'over' : 'success');
  }

  private count(replay: FinishedReplay, isSuccess: boolean): void {
    this.context.sendStatistic('offline_backend_sync', { i: isSuccess ? { success: 1 } : { error: 1 } });
    if (isSuccess) this.logger.info('backend sync success');
    if (replay.status !== 'error') return;
    this.logger.error('http sync error', { error: replay.error });
    this.logger.tracer.error(replay.error, 'offline-http-sync', {
      keys: { isOnline: this.context.networkStatus.isOnline() },
    });
  }

  private tellEnd(notice: 'success' | 'over'): void {
    this.isDelayShown = false;
    this.context.showSyncNotice(notice);
  }

  private tellDelay(heldBack: HeldBack, stuck: StuckChanges = {}): void {
    this.isDelayShown = true;
    this.toldStuck = new Set(Object.keys(stuck));
    this.toldTitles = heldBack.titles;
    this.context.showSyncNotice('failed', {
      titles: heldBack.titles,
      retry: () => void this.catchUp({ isHurried: true }),
      giveUp: heldBack.isEmpty
        ? undefined
        : () => void this.giveUp(stuck, () => this.tellDelay(heldBack, stuck)),
    });
  }

  private tellOfStuck({ heldBack, stuck }: ChangesState): void {
    // What was built on them since the last toast would be given up with them.
    const isMore = heldBack.titles.some((title) => !this.toldTitles.includes(title));
    const isNews = Object.entries(stuck).some(([uid, { turns }]) =>
      this.toldStuck.has(uid) ? isMore : turns === 1 || this.tellsOldNews,
    );
    if (!heldBack.isEmpty && isNews) this.tellDelay(heldBack, stuck);
  }

  private async giveUp(stuck: StuckChanges, onFailure: () => void): Promise<void> {
    this.isDelayShown = false;
    try {
      await this.init.changes.giveUp(stuck);
    } catch (error) {
      this.logger.error('failed to give changes up', { error });
      return onFailure();
    }
    await this.init.syncAllData();
    // Others may have got stuck since the question.
    await this.reportDelay(undefined, { isOpen: false, isHurried: true });
  }
}
