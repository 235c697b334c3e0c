import {
  ApolloLink,
  type FetchResult,
  type NextLink,
  type Observable,
  type Operation,
} from '@apollo/client/core';
import type { GraphqlClient } from '@/client/graphql';
import { IS_OAUTH_REST_FLAG } from '@/client/http';
import { createOpenPromise } from '@/foundation/async';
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
import { waitAtMost } from '../clock';
import type { OfflineContext } from '../offline-platform';
import type { PrefetchService } from '../prefetch/prefetch-service';
import { type AbortHandles, createAbortHandles } from './abort-handle';
import { summarizeOperation } from './graphql-results';
import { type ExecuteOffline, LocalExecutor } from './local-executor';
import { handleInOnlineWithOfflineFallback } from './network-first-road';
import { deferRoad, recoverFromNetworkError } from './observables';
import { OfflineFirstRace } from './offline-first-road';
import { handleTerminatingInOffline } from './offline-road';
import type { RoadServices } from './road-services';
import { RunningOperations } from './running-operations';
import { ShadowCalls } from './shadow-calls';

/** How long an operation waits for the queue. A slow database must not hold up the calendar online. */
const QUEUE_WAIT_MS = { query: 250, mutation: 10_000 };
/** The same when changes have been queued: to go on without it would hide them, or overtake them. */
const FILLED_QUEUE_WAIT_MS = { query: 15_000, mutation: 60_000 };

interface OfflineResolverLinkInit
  extends Pick<RoadServices, 'changes' | 'dataSyncService' | 'activeQueries'> {
  apolloClient: GraphqlClient;
  prefetchService: Pick<PrefetchService, 'pause' | 'resume'>;
  executeOffline: ExecuteOffline;
}

/** Decides for each operation who answers it: the server, the local backend, or whichever is first. */
export class OfflineResolverLink extends ApolloLink {
  private readonly logger: OfflineLogger;
  private readonly ofLogger: OfflineLogger;
  private readonly services: RoadServices;
  /** The last change that a screen has made. */
  private lastChange = { ended: Promise.resolve(), giveUpRequest: noop };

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
  }

  override request(operation: Operation, forward: NextLink): Observable<FetchResult> {
    const endEntry = this.services.running.saveRunningOperation(operation);
    return deferRoad(() => this.chooseRoad(operation, forward), endEntry);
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

  private async chooseRoad(operation: Operation, forward: NextLink): Promise<Observable<FetchResult>> {
    const networkOnly = this.isNetworkOnly(operation);
    if (networkOnly) {
      if (isUnqueuedChange(operation)) {
        const { backendSync } = this.services.dataSyncService;
        await waitAtMost(this.context.clock, QUEUE_WAIT_MS.mutation, backendSync.whenSent());
      }
      unmarkOnlineOnly(operation);
      this.logger.info('pass network only query to network', {
        ...summarizeOperation(operation),
        networkOnly,
      });
      return forward(operation);
    }

    const handles = createAbortHandles(operation.getContext().fetchOptions?.signal);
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
    if (!isMutationOperation(operation) || this.context.settings.isOfflineFirst) return answer();
    return this.takeTurn(answer, handles.onlineController.abort);
  }

  /**
   * One change after the other: one that has to be repeated would undo a later one that is through already. For a
   * request that hangs nobody waits long, and without a network not at all: it is given up, and repeated from the queue.
   */
  private takeTurn(
    answer: () => Promise<Observable<FetchResult>>,
    giveUpRequest: () => void,
  ): Observable<FetchResult> {
    const { clock, networkStatus } = this.context;
    const { promise: ended, resolve: end } = createOpenPromise();
    return deferRoad(async () => {
      const before = this.lastChange;
      this.lastChange = { ended, giveUpRequest };
      if (networkStatus.isOnline()) await waitAtMost(clock, QUEUE_WAIT_MS.mutation, before.ended);
      before.giveUpRequest();
      await waitAtMost(clock, FILLED_QUEUE_WAIT_MS.mutation, before.ended);
      return answer();
    }, end);
  }

  private async chooseOnlineRoad(
    operation: Operation,
    forward: NextLink,
    handles: AbortHandles,
  ): Promise<Observable<FetchResult>> {
    const { services } = this;
    const isMutation = isMutationOperation(operation);
    const isOfflineFirst = this.takesOfflineFirstRoad(operation);
    const race = () => new OfflineFirstRace(services, operation, forward, handles);
    if (isOfflineFirst && isMutation) return race().run({ shouldSkipApiCall: false });

    const isWaiting = !isStubbedOperation(operation) && (await this.areChangesWaiting(isMutation));
    if (isOfflineFirst) return race().run({ shouldSkipApiCall: isWaiting });
    if (!isWaiting) return handleInOnlineWithOfflineFallback(services, operation, forward, handles);
    // A change has to go behind them, and the server's answer to a query would be without them.
    const local = handleTerminatingInOffline(services, operation, { ...handles, storeToQueue: true });
    return isMutation ? local : recoverFromNetworkError(local, () => forward(operation));
  }

  private takesOfflineFirstRoad(operation: Operation): boolean {
    if (!this.context.settings.isOfflineFirst) return false;
    const isExcluded = isOfflineFirstExcluded(operation.operationName);
    if (!isExcluded && !isStubbedOperation(operation)) return true;
    const kind = isExcluded ? 'unsupported' : 'stubbed';
    this.ofLogger.info(`pass ${kind} operation to online with fallback`, summarizeOperation(operation));
    return false;
  }

  /** Also sees to it that they go out: a form's web view closes before its change has left. */
  private async areChangesWaiting(isMutation: boolean): Promise<boolean> {
    const { changes, dataSyncService, running } = this.services;
    if (running.hasMutations) return true;
    const { clock, isDatabaseHealthy, unsentFlag } = this.context;
    const isLikely = unsentFlag.get() && isDatabaseHealthy();
    // A database that was kept busy may only have given up opening.
    const read = isLikely ? changes.read().catch(() => changes.read()) : changes.read();
    const look = read.then((state) => {
      if (!running.hasMutations) dataSyncService.backendSync.attendTo(state);
      return state.isWaiting;
    });
    const waitMs = isLikely ? FILLED_QUEUE_WAIT_MS : QUEUE_WAIT_MS;
    const limitMs = isMutation ? waitMs.mutation : waitMs.query;
    return (await waitAtMost(clock, limitMs, look)) || running.hasMutations;
  }
}

/** One that only the server can make. It may build on those that wait, so they get their chance first. */
function isUnqueuedChange(operation: Operation): boolean {
  if (isOnlineOnly(operation) || isBackendSync(operation)) return false;
  return isMutationOperation(operation) && !operation.getContext()[IS_OAUTH_REST_FLAG];
}
