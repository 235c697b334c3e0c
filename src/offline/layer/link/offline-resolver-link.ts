import {
  ApolloLink,
  type FetchResult,
  type NextLink,
  type Observable,
  type Operation,
} from '@apollo/client/core';
import type { GraphqlClient } from '@/client/graphql';
import { IS_OAUTH_REST_FLAG } from '@/client/http';
import { isMutationOperation } from '@/foundation/errors';
import { noop } from '@/foundation/functions';
import type { OfflineLogger } from '@/offline/backend';
import {
  isBackendSync,
  isOfflineFirstExcluded,
  isOfflineOnly,
  isOfflineOperation,
  isOnlineOnly,
  isPrefetch,
  isStubbedOperation,
  unmarkOfflineOnly,
  unmarkOnlineOnly,
} from '@/offline/backend/operations';
import type { OfflineContext } from '../offline-platform';
import type { PrefetchService } from '../prefetch/prefetch-service';
import { type AbortHandles, createAbortHandles } from './abort-handle';
import { type Bearing, EarlierChanges } from './earlier-changes';
import { summarizeOperation } from './graphql-results';
import { type ExecuteOffline, LocalExecutor } from './local-executor';
import { handleInOnlineWithOfflineFallback, isServerFirst } from './network-first-road';
import { deferRoad, giveUpOnAbort, recoverFromNetworkError } from './observables';
import { OfflineFirstRace } from './offline-first-road';
import { handleTerminatingInOffline } from './offline-road';
import type { RoadServices } from './road-services';
import { RunningOperations } from './running-operations';
import { ShadowCalls } from './shadow-calls';

/** How long a question waits for what the server knows, where the device could answer it at once. */
const SERVER_FIRST_WAIT_MS = 10_000;

interface OfflineResolverLinkInit
  extends Pick<RoadServices, 'activeQueries' | 'changes' | 'copyReach' | 'dataSyncService' | 'fetchService'> {
  apolloClient: GraphqlClient;
  prefetchService: Pick<PrefetchService, 'pause' | 'resume'>;
  executeOffline: ExecuteOffline;
}

/** Decides for each operation who answers it: the server, the local backend, or whichever is first. */
export class OfflineResolverLink extends ApolloLink {
  private readonly logger: OfflineLogger;
  private readonly ofLogger: OfflineLogger;
  private readonly services: RoadServices;
  private readonly earlierChanges: EarlierChanges;

  constructor(
    { apolloClient, prefetchService, executeOffline, ...services }: OfflineResolverLinkInit,
    private readonly context: OfflineContext,
  ) {
    super();
    this.logger = context.loggerSpace.scope('apollo-resolver-link');
    this.ofLogger = context.loggerSpace.scope('offline-first');
    this.services = {
      ...services,
      context,
      local: new LocalExecutor(executeOffline, context),
      shadow: new ShadowCalls(apolloClient, context),
      running: new RunningOperations({
        prefetchService,
        logger: this.ofLogger,
        onChange: context.onRunningMutationsChange,
      }),
    };
    this.earlierChanges = new EarlierChanges(this.services);
  }

  override request(operation: Operation, forward: NextLink): Observable<FetchResult> {
    const endEntry = this.services.running.saveRunningOperation(operation);
    const handles = createAbortHandles(operation.getContext().fetchOptions?.signal);
    return deferRoad(
      () => this.chooseRoad(operation, forward, handles),
      () => {
        handles.stopFollowing();
        endEntry();
      },
    );
  }

  /** Not from a copy that can no longer be written: it would go on showing what was true before. */
  private get isDeviceFirst(): boolean {
    const { isDatabaseHealthy, settings } = this.context;
    return settings.isOfflineFirst && isDatabaseHealthy();
  }

  isNetworkOnly(operation: Operation): string | false {
    if (isOnlineOnly(operation)) return 'online only query';
    if (isPrefetch(operation)) return 'precache query';
    if (isBackendSync(operation)) return 'backend sync query';
    return this.isOfflineOperationSupported(operation) ? false : 'unsupported operation';
  }

  isOfflineOperationSupported(operation: Operation): boolean {
    const isHandled = this.context.settings.handlesMutations || !isMutationOperation(operation);
    return isHandled && isOfflineOperation(operation.operationName);
  }

  private async chooseRoad(
    operation: Operation,
    forward: NextLink,
    handles: AbortHandles,
  ): Promise<Observable<FetchResult>> {
    const networkOnly = this.isNetworkOnly(operation);
    if (networkOnly) {
      if (mayBuildOnQueued(operation)) await this.earlierChanges.send();
      unmarkOnlineOnly(operation);
      this.logger.info('pass network only query to network', {
        ...summarizeOperation(operation),
        networkOnly,
      });
      return forward(operation);
    }

    if (isOfflineOnly(operation)) {
      unmarkOfflineOnly(operation);
      this.ofLogger.info('pass offline only marked query to offline', summarizeOperation(operation));
      return handleTerminatingInOffline(this.services, operation, {
        ...handles,
        storeToQueue: false,
        isRefresh: true,
      });
    }
    const answer = async () =>
      this.context.networkStatus.isOnline()
        ? this.chooseOnlineRoad(operation, forward, handles)
        : handleTerminatingInOffline(this.services, operation, { ...handles, storeToQueue: true });
    // Where the device answers first, a change is in the queue before it is sent.
    if (!isMutationOperation(operation) || this.isDeviceFirst) return answer();
    return this.earlierChanges.takeTurn(answer, handles.onlineController.abort);
  }

  private async chooseOnlineRoad(
    operation: Operation,
    forward: NextLink,
    handles: AbortHandles,
  ): Promise<Observable<FetchResult>> {
    const { services } = this;
    const isMutation = isMutationOperation(operation);
    const isOfflineFirst = this.takesOfflineFirstRoad(operation);
    const race = () => new OfflineFirstRace(services, operation, handles).run();
    if (isOfflineFirst && isMutation) return race();

    const bearing = isStubbedOperation(operation) ? 'none' : await this.getBearing(operation);
    if (bearing === 'none')
      return isOfflineFirst
        ? race()
        : handleInOnlineWithOfflineFallback(services, operation, this.limitWait(operation, forward), handles);
    // A change has to go behind them, and the server's answer to a query would be without them.
    const local = handleTerminatingInOffline(services, operation, { ...handles, storeToQueue: true });
    if (isMutation) return local;
    this.ofLogger.warn('skip readonly operation real api call - have running mutations', {
      ...summarizeOperation(operation),
      running: services.running.mutationNames,
    });
    // On its way the server's answer brings the local copy up to date, and with that the screens. Only the server knows
    // what a change has done to other calendars, such as a guest's.
    const askServer = () => void forward(operation).subscribe(noop, noop);
    if (bearing === 'held back') askServer();
    else if (services.running.hasMutations) void services.shadow.whenChangesEnd().then(askServer);
    return recoverFromNetworkError(local, () => forward(operation));
  }

  private async getBearing(operation: Operation): Promise<Bearing> {
    const bearing = await this.earlierChanges.getBearing(operation);
    if (bearing !== 'on their way' || !isServerFirst(operation)) return bearing;
    // Once they have arrived the server can be asked.
    await this.earlierChanges.send();
    return this.earlierChanges.getBearing(operation);
  }

  private limitWait(operation: Operation, forward: NextLink): NextLink {
    if (!this.isDeviceFirst || !isServerFirst(operation)) return forward;
    return (asked) => {
      const patience = new AbortController();
      this.context.clock.after(SERVER_FIRST_WAIT_MS, () => patience.abort());
      return giveUpOnAbort(forward(asked), patience.signal);
    };
  }

  private takesOfflineFirstRoad(operation: Operation): boolean {
    if (!this.isDeviceFirst || isServerFirst(operation)) return false;
    const isExcluded = isOfflineFirstExcluded(operation.operationName);
    if (!isExcluded && !isStubbedOperation(operation)) return true;
    const kind = isExcluded ? 'unsupported' : 'stubbed';
    this.ofLogger.info(`pass ${kind} operation to online with fallback`, summarizeOperation(operation));
    return false;
  }
}

/** A change that only the server can make may need one that still waits here. */
function mayBuildOnQueued(operation: Operation): boolean {
  if (isOnlineOnly(operation) || isBackendSync(operation)) return false;
  return isMutationOperation(operation) && !operation.getContext()[IS_OAUTH_REST_FLAG];
}
