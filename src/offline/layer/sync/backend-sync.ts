import { noop } from '@/foundation/functions';
import type { OfflineLogger } from '@/offline/backend';
import { ActionsQueueErrorType } from '@/storage/services/actions-queue';
import type { OfflineContext } from '../offline-platform';
import type { HttpBackendSyncService, ReplayResult } from '../queue/http-backend-sync-service';
import type { ChangesState, LateChanges, LocalChanges } from '../queue/local-changes';
import { getPauseMs, HeldBack, isPersons } from '../queue/sending-plan';
import { reportFailure } from '../report-failure';
import { SyncNotices, toLate } from './sync-notices';

const FIRST_RETRY_MS = 5000;
const LONGEST_RETRY_MS = 60_000;
const OLD_NEWS_AFTER_MS = 30_000;
/** A change that hangs is no reason to call the calendar offline for longer. */
const LONGEST_VIEW_HOLD_MS = 15_000;

type FinishedReplay = Exclude<ReplayResult, { status: 'progress' }>;

const getRefused = (replay: FinishedReplay | undefined) =>
  replay?.result.filter(({ errorType }) => errorType === ActionsQueueErrorType.SuccessError) ?? [];

interface BackendSyncInit {
  changes: LocalChanges;
  httpBackendSyncService: HttpBackendSyncService;
  /** To the screens. Never fails. */
  showCopy: () => Promise<void>;
  /** A full sync that ends with a refresh of the screens. Never fails. */
  syncAllData: () => Promise<void>;
}

interface RoundOptions {
  /** The calendar shows itself offline until it has caught up, and tells how that went. */
  isOpen?: boolean;
  /** Also tries the changes whose pause is not over. */
  isHurried?: boolean;
}

/**
 * Sees to it that queued changes reach the server, in rounds: send, tell of what is late, fetch what else has changed, tell
 * of the end. The return of the network does so openly. All other rounds are quiet, and speak only of trouble or of its end.
 */
export class BackendSync {
  private readonly logger: OfflineLogger;
  private readonly notices: SyncNotices;
  private readonly replays = new Set<Promise<unknown>>();
  private rounds = 0;
  /** Whether a change was not saved as it was made, while these ran. Any of them may be the one to tell that. */
  private hasLoss = false;
  /** Those for which the calendar shows itself offline. */
  private readonly viewHolders = new Set<RoundOptions>();
  private retryDelayMs = FIRST_RETRY_MS;
  private cancelRetry: (() => void) | undefined;
  /** For the changes that are held back. It keeps no others waiting. */
  private cancelWake = noop;
  isDisposed = false;
  private stopListening = noop;

  constructor(
    private readonly init: BackendSyncInit,
    private readonly context: OfflineContext,
  ) {
    this.logger = context.loggerSpace.scope('offline-data-sync');
    this.notices = new SyncNotices(init.changes, context, {
      retry: () => void this.catchUp({ isHurried: true }),
      giveUp: (late) => void this.giveUp(late),
      isOver: () => this.isDisposed,
    });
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
      this.notices.tellsOldNews = true;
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
    if (this.maySend() && (state.isWaiting || this.notices.hasUntoldRefusal(state))) void this.catchUp();
    this.wakeFor(state);
    const late = toLate(state);
    this.notices.tellNewDelay(late);
    if (!this.notices.isDelayShown || this.rounds > 0 || state.isWaiting || !late.heldBack.isEmpty) return;
    // Another web view has sent, or given up, what this one still calls late.
    this.notices.tellEnd('over');
    void this.init.syncAllData();
  }

  /** Sends what waits, unless a round is running or due. Never fails. */
  async sendWaiting(): Promise<void> {
    const state = this.maySend() ? await this.read() : undefined;
    if (state) this.attendTo(state);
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

  async reportRefusals(): Promise<void> {
    const state = await this.read();
    if (state) this.tellRefusals(state);
    await this.init.showCopy();
  }

  private tellRefusals(state: ChangesState): void {
    if (this.notices.tellRefusals(state)) this.hasLoss = true;
  }

  /** Nothing when the database is silent. */
  private read(): Promise<ChangesState | undefined> {
    return this.init.changes.read().catch(() => undefined);
  }

  private maySend(): boolean {
    const isBusy = this.replays.size > 0 || this.cancelRetry !== undefined;
    return !isBusy && !this.isDisposed && this.context.networkStatus.isRealOnline();
  }

  private stopRetry(): void {
    this.cancelRetry?.();
    this.cancelRetry = undefined;
  }

  private async catchUp(round: RoundOptions = {}): Promise<void> {
    if (this.rounds === 0) this.hasLoss = false;
    this.rounds += 1;
    await this.runRound(round).finally(() => {
      this.rounds -= 1;
    });
  }

  private async runRound(round: RoundOptions): Promise<void> {
    const { isOpen = false, isHurried = false } = round;
    this.stopRetry();
    const running = this.replay(round);
    this.replays.add(running);
    const replay = await running;
    this.replays.delete(running);
    if (replay?.status === 'error') this.retryLater();

    const state = await this.read();
    // Something may have been queued since the replay's last look.
    if (state?.isWaiting && this.maySend()) void this.catchUp();
    // Until the end of the sync another web view may have told and forgotten it.
    if (state && this.notices.hasUntoldRefusal(state)) this.hasLoss = true;
    // Where no replay of this page has a word to say, a refusal need not wait for the sync.
    if (state && !replay) this.tellRefusals(state);
    const isLate = this.tellOfDelay(state, { isOpen, isHurried, hasFailed: replay?.status === 'error' });
    const isNews = replay?.result.some(({ errorType }) => errorType !== ActionsQueueErrorType.IgnoreError);
    if (getRefused(replay).length > 0) await this.init.showCopy();
    if (isOpen || !replay || isNews) await this.init.syncAllData();
    this.releaseView(round);
    await this.tellOfEnd(replay, { isOpen, isLate });
  }

  /** Gives nothing when there was nothing to send, or somebody else did. Never fails. */
  private async replay(round: RoundOptions): Promise<FinishedReplay | undefined> {
    const { isOpen, isHurried } = round;
    const { changes, httpBackendSyncService } = this.init;
    const length = await changes.queue.length().catch(noop);
    if (length !== undefined) changes.countQueue(length);
    if (!length || !(await changes.getNext({ isHurried }).catch(noop))) return undefined;

    if (isOpen) this.holdView(round);
    const replay = await httpBackendSyncService
      .syncAll({ isHurried })
      .catch((error: unknown): ReplayResult => ({ status: 'error', result: [], error }));
    if (replay.status !== 'progress') return replay;

    this.logger.info('skip backend sync - already in progress');
    this.releaseView(round);
    // The other tab may end before it is done.
    await httpBackendSyncService.whenIdle().catch(noop);
    // Nor does it try those whose pause is not over, which the person has asked for.
    return isHurried && !isOpen ? this.replay({ isHurried }) : undefined;
  }

  private holdView(round: RoundOptions): void {
    const { clock, networkStatus } = this.context;
    this.viewHolders.add(round);
    clock.after(LONGEST_VIEW_HOLD_MS, () => this.releaseView(round));
    networkStatus.forceViewStatus('offline');
  }

  private releaseView(round: RoundOptions): void {
    if (this.viewHolders.delete(round) && this.viewHolders.size === 0)
      this.context.networkStatus.resetForcedViewStatus();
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
  private tellOfDelay(
    state: ChangesState | undefined,
    { isOpen, isHurried, hasFailed }: Required<RoundOptions> & { hasFailed: boolean },
  ): boolean {
    if (state) this.wakeFor(state);
    const { heldBack, stuck } = toLate(state ?? { heldBack: new HeldBack(), stuck: {} });
    const isWaiting = state?.isWaiting ?? true;
    // What has failed may have been given up meanwhile.
    if (heldBack.isEmpty && !(isWaiting && hasFailed)) return false;
    // Whoever has just asked for another attempt wants to know.
    if (isHurried || (heldBack.isEmpty && (isOpen || !this.notices.isDelayShown)))
      this.notices.tellDelay({ heldBack, stuck });
    else this.notices.tellNewDelay({ heldBack, stuck });
    return true;
  }

  private async tellOfEnd(
    replay: FinishedReplay | undefined,
    { isOpen, isLate }: { isOpen: boolean; isLate: boolean },
  ): Promise<void> {
    const refused = getRefused(replay);
    if (refused.length > 0) this.logger.error('backend sync refused', { refused });
    if (replay) this.count(replay, !isLate && refused.length === 0);
    const state = await this.read();
    if (state) this.tellRefusals(state);
    // Another round may have had less luck meanwhile.
    if (isLate || !state || !toLate(state).heldBack.isEmpty) return;
    if (replay) this.resetRetryDelay();
    const hasSent = replay?.status === 'success' && replay.result.some(({ item }) => item && isPersons(item));
    const isNews = isOpen && hasSent && !this.hasLoss;
    // What was lost has had its own words; those of the delay must not stay beside them.
    if (this.notices.isDelayShown ? !state.isWaiting : isNews)
      this.notices.tellEnd(this.hasLoss ? 'over' : 'success');
  }

  private count(replay: FinishedReplay, isSuccess: boolean): void {
    this.context.sendStatistic('offline_backend_sync', { i: isSuccess ? { success: 1 } : { error: 1 } });
    if (isSuccess) this.logger.info('backend sync success');
    if (replay.status === 'error')
      reportFailure(this.context, this.logger, 'http sync error', replay.error, {
        issueKey: 'offline-http-sync',
      });
  }

  private async giveUp(late: LateChanges): Promise<void> {
    this.notices.isDelayShown = false;
    try {
      const { changes } = this.init;
      if (!(await changes.giveUp(late))) return this.notices.tellDelay(toLate(await changes.read()));
    } catch (error) {
      this.logger.error('failed to give changes up', { error });
      return this.notices.tellDelay(late);
    }
    await this.init.showCopy();
    await this.init.syncAllData();
    // Others may have got stuck since the question.
    this.tellOfDelay(await this.read(), { isOpen: false, isHurried: true, hasFailed: false });
  }
}
