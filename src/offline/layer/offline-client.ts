/*
 * Assembles the offline mode of one login. The constructor builds notes, queue, services and syncs
 * in the order that their dependencies dictate. start() then puts a chain of links before the
 * Apollo client's own link, takes up the queue and runs the first sync. Local work goes through
 * one executor, which waits for the configuration and then runs in the worker or in the page, as
 * the delegate decides. linkState is read for each operation, so dispose() sends later ones
 * straight to the plain link.
 */
import { ApolloLink } from '@apollo/client/core';
import type { GraphqlClient } from '@/client/graphql';
import { createOpenPromise } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import {
  createOfflineBackendProvider,
  createOfflineConfigServiceProvider,
  type GraphqlOperation,
  LoggerSpace,
  type OfflineLogger,
  openCalendarDb,
} from '@/offline/backend';
import { ActionsQueue } from '@/storage/services/actions-queue';
import { toPlainAnswer } from './link/graphql-results';
import type { ExecuteOffline } from './link/local-executor';
import { OfflineResolverLink } from './link/offline-resolver-link';
import { metaDatabase } from './meta/meta-db';
import { MetaService, type PrecacheSettings } from './meta/meta-service';
import type { OfflineContext, OfflinePlatform } from './offline-platform';
import { OfflineFetchService } from './prefetch/offline-fetch-service';
import { PrefetchService } from './prefetch/prefetch-service';
import { HttpBackendSyncService } from './queue/http-backend-sync-service';
import { type HttpQueueService, toJsonVariables } from './queue/http-queue';
import { LocalChanges } from './queue/local-changes';
import { ActiveQueries } from './refresh/active-queries';
import { LocalCopy } from './refresh/local-copy';
import type { RefreshReason } from './refresh/refresh-reason';
import { CalendarController, EventController, HolidayController, UserController } from './save/controllers';
import { PageConfigService } from './services/page-config-service';
import { createPageServices, type PageServices } from './services/page-services';
import { DataSyncService } from './sync/data-sync-service';

export interface OfflineClientInit {
  /** The user's e-mail. */
  login: string;
  /**
   * start() replaces its link through setLink(), so whoever else uses this client goes through the
   * offline chain too.
   */
  apolloClient: GraphqlClient;
}

/** The offline mode of one tab. It keeps nothing outside of itself and the login's databases. */
export class OfflineClient {
  readonly context: OfflineContext;
  readonly logger: OfflineLogger;
  readonly configBff: PageConfigService;
  readonly metaBff: MetaService;
  readonly httpQueueService: HttpQueueService;
  readonly localCopy: LocalCopy;
  readonly changes: LocalChanges;
  readonly fetchService: OfflineFetchService;
  readonly services: PageServices;
  readonly activeQueries: ActiveQueries;
  readonly prefetchService: PrefetchService;
  readonly dataSyncService: DataSyncService;
  private readonly executeOffline: ExecuteOffline;
  /**
   * Opens once the configuration's setup has ended, well or badly; the executor holds its
   * operations until then.
   */
  private readonly configSetupReady = createOpenPromise();
  /**
   * Goes from absent to on to off, or from absent straight to off if disposed of before start().
   * Nothing leads back from off.
   */
  private linkState: 'absent' | 'on' | 'off' = 'absent';

  constructor(
    readonly init: OfflineClientInit,
    platform: OfflinePlatform,
  ) {
    const { login, apolloClient } = init;
    const configService = createOfflineConfigServiceProvider(
      (serviceInit) => new PageConfigService(serviceInit, platform.delegate),
      platform.environment,
      { logger: platform.loggerSpace?.scope('config-db') },
    )(login);
    const loggerSpace = platform.loggerSpace ?? LoggerSpace.get({ configService });
    const context = { ...platform, loggerSpace };
    const metaDb = metaDatabase({ configService, logger: loggerSpace.scope('meta-db') });
    const calendarDb = openCalendarDb({ configService, logger: loggerSpace.scope('calendar-db') });
    const metaService = new MetaService(metaDb, calendarDb, context);
    // Has to be set before createExecutor() is called, which reads delegate and loggerSpace from
    // it at once.
    this.context = context;
    this.logger = loggerSpace.scope('offline-client');
    this.configBff = configService;
    this.metaBff = metaService;
    this.executeOffline = this.createExecutor();
    this.httpQueueService = new ActionsQueue(metaDb.use('httpQueue'), () => context.clock.now());
    this.localCopy = new LocalCopy(apolloClient, metaService);
    // Changes need the event service, and the services need the changes. The getter breaks the
    // circle: it cannot work until this.services is assigned further down, so it must not be
    // called before that.
    this.changes = new LocalChanges(
      this.httpQueueService,
      metaService,
      this.executeOffline,
      context,
      () => this.services.eventService,
      this.localCopy,
    );
    this.fetchService = new OfflineFetchService(apolloClient, context);
    this.activeQueries = new ActiveQueries(apolloClient, this.changes, this.localCopy, context);
    const { activeQueries, changes, fetchService, localCopy } = this;
    this.services = createPageServices({ configService, calendarDb, fetchService, changes }, context);
    const shared = {
      ...this.services,
      activeQueries,
      changes,
      context,
      fetchService,
      localCopy,
      metaService,
    };
    this.prefetchService = new PrefetchService(shared);
    const httpBackendSyncService = new HttpBackendSyncService(apolloClient, changes, context);
    this.dataSyncService = new DataSyncService(
      { ...shared, httpBackendSyncService, prefetchService: this.prefetchService },
      context,
    );
  }

  get login(): string {
    return this.init.login;
  }

  get apolloClient(): GraphqlClient {
    return this.init.apolloClient;
  }

  /** The links are in place when the call returns; the promise is for the first sync. */
  async start(): Promise<void> {
    const { dataSyncService } = this;
    // Not awaited here: the links go in at once, and operations for the local backend wait for
    // configSetupReady instead.
    const configured = this.setupConfig();
    this.setupNetworkInterceptors();
    // Whoever reads the queue first takes over what the last page has left.
    this.changes.caughtUp.subscribe(() => this.showLeftChanges());
    // The listener is in place before the queue is read. A failure to read it does not fail the
    // start.
    this.changes.catchUpWithQueue().catch(noop);
    dataSyncService.setupCaldavAutoSync();
    // That sends what was left from the last time and ends with a full sync, which may have failed.
    const caughtUp = dataSyncService.setupBackendSync().then(async () => {
      // Runs only if the step before has left hasSynced false, so a start that went well does not
      // sync everything twice.
      if (!dataSyncService.hasSynced) await dataSyncService.syncAllDataFromServer();
    });
    // A failed configuration lets operations through but still rejects here, so start() fails for
    // its caller.
    await Promise.all([configured, caughtUp]);
  }

  getPrecacheSettings(): Promise<PrecacheSettings> {
    return this.metaBff.getPrecacheSettings();
  }

  patchPrecacheSettings(settings: Partial<PrecacheSettings>): Promise<void> {
    return this.dataSyncService.patchPrecacheSettings(settings);
  }

  async disposePersistedLogsWrite(): Promise<void> {
    const { delegate, loggerSpace } = this.context;
    await loggerSpace.disposePersistedLogsWrite?.();
    // The page's own part is done by the line before, so the local function is empty; this call is
    // for the worker's logs.
    await delegate('disposePersistedLogsWrite', async () => undefined)();
  }

  /** For good: the calendar goes on as without offline mode. */
  dispose(error: unknown): void {
    // An unavailable database may be reported more than once; only the first call gets past this
    // line.
    if (this.linkState === 'off') return;
    this.linkState = 'off';
    this.disposePersistedLogsWrite().catch((cause: unknown) => {
      this.logger.warn('failed to stop persisted logs', { error: cause });
    });
    this.logger.error('dispose offline api', { error });
    this.logger.tracer.error(error, 'offline-dispose');
    this.context.sendStatistic('offline_dispose');
    this.dataSyncService.dispose();
    this.services.addressbookService.Preload.stop();
    this.services.eventService.revalidateRecurrentEvents.cancel();
    this.activeQueries.updateActiveQueriesDebounced.cancel();
  }

  protected setupNetworkInterceptors(): void {
    this.applyApolloLinks();
  }

  private showLeftChanges(): void {
    const reason: RefreshReason = { type: 'offline-sync', action: 'queue', meta: { categories: [] } };
    this.activeQueries.updateActiveQueries({ reason, logger: this.logger, force: true }).catch(noop);
  }

  private async setupConfig(): Promise<void> {
    this.logger.info('setup config service');
    try {
      await this.configBff.setup();
    } finally {
      // Also after a failure: operations would wait for ever.
      this.configSetupReady.resolve();
    }
  }

  private applyApolloLinks(): void {
    // Also true after dispose(), so a late start() cannot bring the links of a disposed client
    // back.
    if (this.linkState !== 'absent') {
      this.logger.warn('attempted to re-apply apollo links');
      return;
    }
    this.logger.info('apply apollo links');
    this.linkState = 'on';
    const { activeQueries, apolloClient, changes, context, dataSyncService, fetchService, localCopy } = this;
    const resolverLink = new OfflineResolverLink(
      {
        activeQueries,
        apolloClient,
        changes,
        dataSyncService,
        fetchService,
        localCopy,
        prefetchService: this.prefetchService,
        executeOffline: this.executeOffline,
      },
      context,
    );
    const shared = {
      ...this.services,
      activeQueries,
      changes,
      context,
      dataSyncService,
      fetchService,
      localCopy,
    };
    const controllers = [CalendarController, EventController, UserController, HolidayController];
    const saveLinks = controllers.map((Controller) => new Controller(shared).getApolloLinks());
    // Taken before setLink(), since it both ends the offline chain and is the way round it. Read
    // at the time of an operation, it would be the split itself, and the operation would go round
    // in a circle.
    const plain = apolloClient.link;
    // The order counts: a save controller sees only what the resolver passes on, and the plain
    // link only what the controllers pass on.
    const offline = ApolloLink.from([resolverLink, ...saveLinks, plain]);
    // The condition is asked for each operation, so dispose() needs no second setLink(); an
    // operation already inside the chain stays there.
    apolloClient.setLink(ApolloLink.split(() => this.linkState === 'on', offline, plain));
  }

  private createExecutor(): ExecuteOffline {
    const { delegate, loggerSpace } = this.context;
    const pageBackendProvider = createOfflineBackendProvider(() => ({
      configService: this.configBff,
      loggerSpace,
    }));
    // The delegate chooses between the worker's executeOperation and this function, which runs the
    // same operation on a backend in the page.
    const executeOperation = delegate('executeOperation', async (operation: GraphqlOperation) => {
      const { operations } = await pageBackendProvider(this.login);
      return toPlainAnswer(await operations.executeOperation(operation));
    });
    // Only kind and definitions are taken from the document, so extras such as loc do not travel
    // with it; the variables go through toJsonVariables() for the same journey.
    return async ({ query: { kind, definitions }, operationName, variables }) => {
      await this.configSetupReady.promise;
      return executeOperation({
        query: { kind, definitions },
        operationName,
        variables: toJsonVariables(variables),
      });
    };
  }
}
