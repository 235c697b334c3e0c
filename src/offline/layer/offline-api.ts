/*
 * Ties one offline client to the page and keeps it single. setup() builds it over the page's
 * platform, connects workers, network and database health, and starts it without waiting; get()
 * and ready() then hand out that same instance. Starting installs the axios managers and the base
 * class's Apollo links, takes over old unsent changes and reports the outcome as a statistic. An
 * unavailable database leads from the health hook to leaving the local copy and, if the flag says
 * so, to dispose().
 */
import type { AxiosInstance } from 'axios';
import { once } from 'es-toolkit';
import { getHttpInstances } from '@/client/http';
import { networkStatus } from '@/client/network';
import {
  BUILD_VERSION,
  OFFLINE_FIRST_EXCLUDE,
  UNRECOVERABLE_ERROR_DISPOSE,
  UNRECOVERABLE_ERROR_NOTIFY,
} from '@/config/constants';
import { registerDevtools } from '@/config/devtools';
import { createOpenPromise } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { setOfflineFirstExclusions } from '@/offline/backend/operations';
import {
  DatabaseHealthService,
  isOfflineDataReady,
  isOfflineReady,
  resolveOfflineSetupReady,
  showDatabaseErrorToast,
} from '@/offline/status';
import { setupSwHealthHooks, setupWwHealthHooks } from '@/offline/workers';
import { createConsoleLogger } from '@/telemetry/logger';
import { AddressBookController } from './address-book/address-book-controller';
import { AxiosNetworkManager } from './address-book/axios-network-manager';
import { OfflineClient, type OfflineClientInit } from './offline-client';
import { OfflineVexorBatchService } from './offline-vexor-batch-service';
import { createPagePlatform } from './page-platform';
import { adoptChanges } from './queue/adopt-changes';

/** The page's one offline client, with all that ties it to this page. */
export class OfflineApi extends OfflineClient {
  /**
   * Null until setup() has run. dispose() does not reset it, so a disposed client remains the one
   * that get() returns.
   */
  private static INSTANCE: OfflineApi | null = null;
  private static readonly INSTANCE_PROMISE = createOpenPromise<OfflineApi>();

  /** A second call gives the first one's client, whatever its login. */
  static setup(init: OfflineClientInit): OfflineApi {
    if (OfflineApi.INSTANCE) return OfflineApi.INSTANCE;
    setOfflineFirstExclusions(OFFLINE_FIRST_EXCLUDE);
    const api = new OfflineApi(init, createPagePlatform());
    const { loggerSpace } = api.context;
    api.logger.info('create offline client instance', { version: BUILD_VERSION, login: init.login });
    setupSwHealthHooks(loggerSpace);
    setupWwHealthHooks(loggerSpace);
    networkStatus.addNetworkChangedHooks(loggerSpace);
    api.watchDatabaseHealth();
    api.exposeDevtools();
    // Not awaited, and it handles its own errors. While the database is healthy it runs
    // synchronously through the interceptors' setup in start(), so requests made after setup()
    // returns already pass through them.
    void api.startAndReport();
    OfflineApi.INSTANCE = api;
    OfflineApi.INSTANCE_PROMISE.resolve(api);
    return api;
  }

  static get(): OfflineApi | null {
    return OfflineApi.INSTANCE;
  }

  /**
   * Settles when the instance exists, which is before its first sync has ended.
   */
  static ready(): Promise<OfflineApi> {
    return OfflineApi.INSTANCE_PROMISE.promise;
  }

  private readonly axiosManagers = new Map<AxiosInstance, AxiosNetworkManager>();
  /**
   * Field initialisers run after the base constructor, which has set configBff and context by
   * then.
   */
  private readonly vexorBatchService = new OfflineVexorBatchService(this.configBff, this.context.loggerSpace);

  override dispose(error: unknown): void {
    super.dispose(error);
    for (const manager of this.axiosManagers.values()) manager.dispose();
    this.vexorBatchService.dispose();
  }

  /**
   * Called from start(), not from the base constructor, where the map of managers would not exist
   * yet.
   */
  protected override setupNetworkInterceptors(): void {
    this.applyAxiosInterceptors();
    super.setupNetworkInterceptors();
  }

  private async startAndReport(): Promise<void> {
    const { isDatabaseHealthy, sendStatistic } = this.context;
    try {
      // A rejection from start() ends in the catch below; sendOldChanges() catches its own, so old
      // changes cannot fail the setup.
      if (isDatabaseHealthy())
        await Promise.all([this.start(), this.vexorBatchService.setup(), this.sendOldChanges()]);
      // Asked again because the database may have become unavailable during the awaits. One that
      // was unhealthy from the beginning skips them and ends here too.
      if (!isDatabaseHealthy()) throw new Error('The local database is not available');
      // Counts a setup that got through, whether or not the sync did. Readiness is judged apart:
      // caldav.updatedAt is 0 by default and gets the clock's time once a comparison is marked
      // done, so a copy from an earlier visit counts too.
      sendStatistic('offline_setup', { i: { success: 1 } });
      // A sync never fails, but one that has not got through leaves nothing to work with offline.
      if ((await this.metaBff.getSyncInfo()).caldav.updatedAt > 0) resolveOfflineSetupReady();
    } catch (error) {
      this.logger.error('failed to setup client', { error });
      this.logger.tracer.error(error, 'offline-init');
      sendStatistic('offline_setup', { i: { fail: 1 } });
    }
  }

  private async sendOldChanges(): Promise<void> {
    try {
      const isAny = await adoptChanges(this.httpQueueService, this.login, this.context);
      if (isAny) await this.dataSyncService.backendSync.sendWaiting();
    } catch (error) {
      this.logger.error('failed to take over unsent changes', { error });
    }
  }

  private watchDatabaseHealth(): void {
    // A damaged database fails every call.
    const leaveDatabase = once(() => {
      if (UNRECOVERABLE_ERROR_NOTIFY) showDatabaseErrorToast();
      void this.activeQueries.leaveCopy();
    });
    DatabaseHealthService.get().addHealthHooks({
      onUnavailable: (error) => {
        this.logger.tracer.error(error, 'offline-db');
        // With the flag set, the links are off before leaveCopy() runs, so an operation sent from
        // then on takes the plain link.
        if (UNRECOVERABLE_ERROR_DISPOSE) this.dispose(error);
        leaveDatabase();
      },
    });
  }

  private applyAxiosInterceptors(): void {
    const axios = getHttpInstances().base;
    // One manager for each axios instance: a second pass would register the same interceptors
    // twice.
    if (this.axiosManagers.has(axios)) {
      this.logger.warn('attempted to re-apply axios interceptors');
      return;
    }
    this.logger.info('apply axios interceptors');
    const manager = new AxiosNetworkManager(axios, this.context);
    this.axiosManagers.set(axios, manager);
    const controller = new AddressBookController(this.services.addressbookService, this.context);
    for (const interceptor of controller.getInterceptors()) manager.on(interceptor);
  }

  private exposeDevtools(): void {
    // The tracer does nothing, so a refresh started from the devtools writes to the console only.
    const logger = {
      ...createConsoleLogger(['info', 'error', 'warn', 'debug']),
      tracer: { error: noop, log: noop },
    };
    registerDevtools({
      isOfflineReady,
      isOfflineDataReady,
      isCaldavSyncRunning: () => this.prefetchService.isCaldavSyncRunning,
      runCaldavSync: () =>
        this.dataSyncService.syncFromServer({
          categories: ['caldav'],
          updateView: true,
          updateViewImmediately: true,
        }),
      offlineUpdateQueriesImmediately: () =>
        this.activeQueries.updateActiveQueries({
          reason: { type: 'devtool', action: 'devtool' },
          logger,
          force: true,
        }),
    });
  }
}
