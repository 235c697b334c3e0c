import { noop } from '@/foundation/functions';
import type { OfflineLogger } from '@/offline/backend';
import type { OfflineContext } from '../offline-platform';
import type { HttpBackendSyncService, ReplayResult } from '../queue/http-backend-sync-service';
import type { ChangesState, LocalChanges } from '../queue/local-changes';

const FIRST_RETRY_MS = 5000;
const LONGEST_RETRY_MS = 60_000;
/** A web view that closes sooner has shown its toast to nobody, and leaves the telling to the next. */
const NOTICE_SEEN_MS = 5000;

type FinishedReplay = Exclude<ReplayResult, { status: 'progress' }>;

interface BackendSyncInit {
  changes: LocalChanges;
  httpBackendSyncService: HttpBackendSyncService;
  /** A full sync that ends with a refresh of the screens. Never fails. */
  syncAllData: () => Promise<void>;
}

/**
 * Sees to it that queued changes reach the server, and tells the person how that went. The return of the network
 * does so openly: the calendar shows itself offline until it has caught up. All other rounds are quiet, and speak
 * only of trouble or of its end.
 */
export class BackendSync {
  private readonly logger: OfflineLogger;
  private readonly toldRefusals = new Set<string>();
  private readonly replays = new Set<Promise<unknown>>();
  private viewHolders = 0;
  private retryDelayMs = FIRST_RETRY_MS;
  private cancelRetry: (() => void) | undefined;
  private isFailureShown = false;
  private isDisposed = false;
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
    this.stopListening = this.context.networkStatus.onReal((isOnline) => {
      if (isOnline) round = this.catchUp({ isOpen: true });
    });
    return round;
  }

  dispose(): void {
    this.isDisposed = true;
    this.stopListening();
    this.stopRetry();
  }

  /** Acts on what somebody has just read of the queue. */
  attendTo({ isWaiting, refused }: ChangesState): void {
    if (!this.maySend()) return;
    if (isWaiting || refused.some((uid) => !this.toldRefusals.has(uid))) void this.catchUp({ isOpen: false });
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
      if (this.context.networkStatus.isRealOnline()) void this.catchUp({ isOpen: false });
    });
    this.retryDelayMs = Math.min(this.retryDelayMs * 2, LONGEST_RETRY_MS);
  }

  /** Tells of the changes that will never arrive, whichever tab has sent them. Gives whether there were any. */
  async reportRefusals(): Promise<boolean> {
    const { changes } = this.init;
    const state = await changes.read().catch(noop);
    const refused = state?.refused.filter((uid) => !this.toldRefusals.has(uid)) ?? [];
    if (refused.length === 0) return false;
    for (const uid of refused) this.toldRefusals.add(uid);
    this.context.showSyncNotice('refused');
    this.context.clock.after(NOTICE_SEEN_MS, () => void changes.forgetRefusals(refused).catch(noop));
    return true;
  }

  private maySend(): boolean {
    const isBusy = this.replays.size > 0 || this.cancelRetry !== undefined;
    return !isBusy && !this.isDisposed && this.context.networkStatus.isRealOnline();
  }

  private stopRetry(): void {
    this.cancelRetry?.();
    this.cancelRetry = undefined;
  }

  private async catchUp({ isOpen }: { isOpen: boolean }): Promise<void> {
    this.stopRetry();
    const running = this.replay(isOpen);
    this.replays.add(running);
    const replay = await running;
    this.replays.delete(running);
    if (replay?.status === 'error') this.retryLater();
    // Something may have been queued since the replay's last look.
    this.init.changes.read().then((state) => this.attendTo({ ...state, refused: [] }), noop);

    // Where no replay of this page has a word to say, a refusal need not wait for the sync.
    if (!replay) await this.reportRefusals();
    await this.init.syncAllData();
    if (!replay) return;
    if (isOpen) this.releaseView();
    await this.report(replay, isOpen);
  }

  /** Gives nothing when there was nothing to send. Otherwise an open round holds the view offline afterwards. */
  private async replay(isOpen: boolean): Promise<FinishedReplay | undefined> {
    const { changes, httpBackendSyncService } = this.init;
    const length = await changes.queue.length().catch(noop);
    if (length === undefined) return undefined;
    changes.countQueue(length);
    if (length === 0) {
      this.retryDelayMs = FIRST_RETRY_MS;
      return undefined;
    }

    if (isOpen) this.holdView();
    const replay = await httpBackendSyncService
      .syncAll()
      .catch((error: unknown): ReplayResult => ({ status: 'error', result: [], error }));
    if (replay.status !== 'progress') return replay;

    this.logger.info('skip backend sync - already in progress');
    if (isOpen) this.releaseView();
    // The other tab may end before it is done.
    await httpBackendSyncService.whenIdle().catch(noop);
    return undefined;
  }

  private holdView(): void {
    this.viewHolders += 1;
    this.context.networkStatus.forceViewStatus('offline');
  }

  private releaseView(): void {
    this.viewHolders -= 1;
    if (this.viewHolders === 0) this.context.networkStatus.resetForcedViewStatus();
  }

  private async report(replay: FinishedReplay, isOpen: boolean): Promise<void> {
    const { networkStatus, sendStatistic, showSyncNotice } = this.context;
    const refused = replay.result.filter(({ error }) => error !== undefined);
    if (refused.length > 0) this.logger.error('backend sync refused', { refused });
    const isRefusalShown = await this.reportRefusals();
    const isSuccess = replay.status === 'success' && refused.length === 0;
    sendStatistic('offline_backend_sync', { i: isSuccess ? { success: 1 } : { error: 1 } });

    if (replay.status === 'error') {
      this.logger.error('http sync error', { error: replay.error });
      this.logger.tracer.error(replay.error, 'offline-http-sync', {
        keys: { isOnline: networkStatus.isOnline() },
      });
      if (!isRefusalShown && (isOpen || !this.isFailureShown)) showSyncNotice('failed');
    } else {
      this.retryDelayMs = FIRST_RETRY_MS;
    }
    if (isSuccess) {
      this.logger.info('backend sync success');
      if (!isRefusalShown && (isOpen || this.isFailureShown)) showSyncNotice('success');
    }
    this.isFailureShown = replay.status === 'error';
  }
}
