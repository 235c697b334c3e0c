/*
 * Brings the server's data into the local copy and then has the active queries refreshed.
 * syncFromServer does the work: the full sync, the settings change and the calendar timer reach it
 * through runLocked, while syncCalendarsAnew calls it without a lock. BackendSync is built here
 * with showCopy and the full sync as callbacks, and syncFromServer in turn asks it whether it is
 * disposed and tells it when to retry or to reset the delay. Errors of the sync and of the locked
 * work end in the log, so callers may leave those promises unawaited.
 */
import { noop } from '@/foundation/functions';
import type { CalendarTables, OfflineLogger } from '@/offline/backend';
import type { Database } from '@/storage/db';
import { isPassingFailure } from '../link/graphql-results';
import type { MetaService, PrecacheSettings } from '../meta/meta-service';
import type { OfflineContext } from '../offline-platform';
import {
  PREFETCH_TASK_PRIORITY,
  type PrefetchService,
  PrefetchTaskFailedError,
  type PrefetchTaskName,
} from '../prefetch/prefetch-service';
import type { HttpBackendSyncService } from '../queue/http-backend-sync-service';
import { type LocalChanges, UnsentChangesError } from '../queue/local-changes';
import type { ActiveQueries } from '../refresh/active-queries';
import type { RefreshReason } from '../refresh/refresh-reason';
import { BackendSync } from './backend-sync';

interface DataSyncInit {
  prefetchService: PrefetchService;
  httpBackendSyncService: HttpBackendSyncService;
  changes: LocalChanges;
  metaService: MetaService;
  calendarDb: Database<CalendarTables>;
  activeQueries: ActiveQueries;
}

export interface SyncOptions {
  /** All when absent. */
  categories?: readonly PrefetchTaskName[];
  /** The screens are refreshed also where they do not read the local copy first. */
  updateView?: boolean;
  /**
   * The sync then waits for the refresh; otherwise the refresh is debounced and the sync ends
   * without it.
   */
  updateViewImmediately?: boolean;
}

/** Keeps the local copy in step with the server. No sync ever fails: what goes wrong is logged. */
export class DataSyncService {
  readonly backendSync: BackendSync;
  /** Whether everything has been brought in step at least once. */
  hasSynced = false;
  private readonly logger: OfflineLogger;
  /**
   * Does nothing until a timer is set, so dispose may come before setupCaldavAutoSync.
   */
  private stopCaldavTimer = noop;

  constructor(
    private readonly init: DataSyncInit,
    private readonly context: OfflineContext,
  ) {
    this.logger = context.loggerSpace.scope('offline-data-sync');
    const syncAllData = () => this.syncAllDataFromServer({ updateView: true, updateViewImmediately: true });
    this.backendSync = new BackendSync({ ...init, showCopy: () => this.showCopy(), syncAllData }, context);
  }

  /** To the screens. Never fails. */
  showCopy(): Promise<void> {
    return this.init.activeQueries.updateActiveQueries({
      reason: { type: 'undo', action: 'queue' },
      logger: this.logger,
      force: true,
    });
  }

  async syncFromServer(options: SyncOptions = {}): Promise<void> {
    if (this.backendSync.isDisposed) return;
    const { categories = PREFETCH_TASK_PRIORITY, updateView, updateViewImmediately } = options;
    const { activeQueries, prefetchService } = this.init;
    const action = categories.join('|');
    try {
      await prefetchService.sync(categories);
      // Reached only when the prefetch has succeeded, so a failed round leaves the delay as it
      // was.
      this.backendSync.resetRetryDelay();
      // Compares the list itself, not its names: the default list sets the flag, while ['caldav'],
      // or a copy with the same names, leaves it as it was.
      this.hasSynced ||= categories === PREFETCH_TASK_PRIORITY;
      const reason: RefreshReason = { type: 'offline-sync', action, meta: { categories } };
      const refresh = { reason, logger: this.logger, force: updateView || undefined };
      // A refresh that is waited for and rejects lands in the catch below like a failed prefetch,
      // though hasSynced may be set by then.
      if (updateViewImmediately) await activeQueries.updateActiveQueries(refresh);
      else activeQueries.updateActiveQueriesDebounced(refresh);
      this.logger.info('sync from server done for', { categories });
    } catch (error) {
      // The choice between postponing, retrying and reporting goes by the cause; the log gets the
      // error as it was thrown.
      const cause = error instanceof PrefetchTaskFailedError ? error.cause : error;
      const isPostponed = cause instanceof UnsentChangesError;
      // Nobody announces the return of a server, nor always that of a network that comes and goes.
      if (isPostponed || isPassingFailure(cause)) this.backendSync.retryLater();
      // Waiting for unsent changes is an expected state, so it ends with a warning and does not
      // reach the tracer.
      if (isPostponed) {
        this.logger.warn('sync from server postponed - have unsent changes', { categories });
        return;
      }
      this.logger.error('sync from server failed', { error });
      this.logger.tracer.error(error, 'offline-sync', {
        ignore: ['network'],
        keys: {
          'sync-server': action,
          updateView: Boolean(updateView),
          updateViewImmediately: Boolean(updateViewImmediately),
        },
      });
    }
  }

  /** After a change that the sync under way may have been too early for. */
  syncCalendarsAnew(options?: Omit<SyncOptions, 'categories'>): Promise<void> {
    this.init.prefetchService.beginAnew();
    return this.syncFromServer({ ...options, categories: ['caldav'] });
  }

  async syncAllDataFromServer(options?: SyncOptions): Promise<void> {
    // Asks for the real state of the network, while patchPrecacheSettings and the calendar timer
    // go by isOnline.
    if (!this.context.networkStatus.isRealOnline()) {
      this.logger.info('skip prefetch in offline');
      return;
    }
    const { metaService } = this.init;
    // The settings are read inside the lock, after an earlier holder is through. If clearing
    // fails, neither the patch nor the sync is reached, and runLocked logs the error.
    await this.runLocked('calendar-offline-sync-all', async () => {
      if ((await metaService.getPrecacheSettings()).changedInOffline) {
        this.logger.warn('settings were changed in offline');
        await this.clearCalDAVData();
        await metaService.patchPrecacheSettings({});
      }
      await this.syncFromServer(options);
    });
  }

  setupCaldavAutoSync(): void {
    const { clock, settings } = this.context;
    // The timer fires once, so its callback sets the next one, and does so first: a slow or failed
    // round cannot hold up the rhythm. Call this once per service, as a second call starts a
    // second chain and dispose stops only the newest timer.
    this.stopCaldavTimer = clock.after(settings.caldavSyncIntervalMs, () => {
      this.setupCaldavAutoSync();
      void this.backendSync.sendWaiting();
      void this.runCaldavAutoSync();
    });
  }

  /** Ends with the replay and the sync that the present state of the network calls for. */
  setupBackendSync(): Promise<void> {
    return this.backendSync.start();
  }

  async patchPrecacheSettings(settings: Partial<PrecacheSettings>): Promise<void> {
    await this.init.metaService.patchPrecacheSettings(settings);
    // Offline the calendars are kept, since they could not be fetched again now.
    if (!this.context.networkStatus.isOnline()) return;
    await this.clearCalDAVData();
    // Not waited for: the caller is done once the settings are stored and the calendars cleared.
    void this.runLocked('calendar-offline-patch-settings-load', () =>
      this.syncFromServer({ categories: ['caldav', 'bound'] }),
    );
  }

  /** The next sync takes every calendar for new. */
  clearCalDAVData(): Promise<void> {
    return this.init.calendarDb.use('calDAVCalendar').clear();
  }

  dispose(): void {
    this.stopCaldavTimer();
    this.backendSync.dispose();
  }

  private async runCaldavAutoSync(): Promise<void> {
    const { clock, networkStatus, settings } = this.context;
    if (!networkStatus.isOnline()) {
      this.logger.info('skip caldav auto sync in offline');
      return;
    }
    // Runs inside the lock, so it sees the time left by an earlier holder. With an interval of
    // 600000 and a last sync at 1000000, a tick at 1300000 is skipped, while one at 1600000 syncs,
    // because the difference is no longer below the interval.
    const syncWhenDue = async () => {
      const lastSync = (await this.init.metaService.getSyncInfo()).caldav.updatedAt;
      const now = clock.now();
      // A time ahead of the clock says only that the clock was set back.
      if (lastSync <= now && now - lastSync < settings.caldavSyncIntervalMs) {
        this.logger.warn('skip caldav auto sync by timeout', { lastSync, now });
        return;
      }
      await this.syncFromServer({ categories: ['caldav'] });
    };
    // A lock that is taken is not waited for, as the next tick comes anyway.
    await this.runLocked('calendar-offline-caldav-autosync', syncWhenDue, { ifAvailable: true });
  }

  /**
   * Catches what fails in taking the lock, reading the settings or clearing; syncFromServer has
   * already dealt with errors of the sync itself.
   */
  private async runLocked(lock: string, work: () => Promise<void>, options?: LockOptions): Promise<void> {
    try {
      await this.context.withLock(lock, work, options);
    } catch (error) {
      this.logger.error('sync all data from server failed', { error });
      this.logger.tracer.error(error, 'offline-sync');
    }
  }
}
