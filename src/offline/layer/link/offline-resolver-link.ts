import {
  ApolloLink,
  type FetchResult,
  type NextLink,
  type Observable,
  type Operation,
} from '@apollo/client/core';
import { type GraphqlClient, withRequestId } from '@/client/graphql';
import { getRefusalType, IS_OAUTH_REST_FLAG } from '@/client/http';
import { isMutationOperation, isNetworkError } from '@/foundation/errors';
import type { OfflineLogger, ServerEvent } from '@/offline/backend';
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
import { getOperationSubject } from '../queue/change-subject';
import { getChangeUid } from '../queue/http-queue';
import { type AbortHandles, createAbortHandles } from './abort-handles';
import { type Bearing, EarlierChanges } from './earlier-changes';
import { summarizeOperation } from './graphql-results';
import { createLocalExecutor, type ExecuteOffline } from './local-executor';
import { handleInOnlineWithOfflineFallback } from './network-first-road';
import { ask, respond } from './observables';
import { OfflineFirstRace } from './offline-first-road';
import { handleTerminatingInOffline, isServerFirst } from './offline-road';
import type { RoadServices } from './road-services';
import { RunningOperations } from './running-operations';
import { ServerSilence } from './server-silence';
import { ShadowCalls } from './shadow-calls';

/** Until a change gets here, the form may have asked in a bad network what there is to be known of it. */
const LATE_CHANGE_MS = 500;

/** How long a list waits for changes to arrive that the device could tell with what the screens have had from the server. */
const LATE_SIGHT_MS = 1000;

interface OfflineResolverLinkInit
  extends Pick<RoadServices, 'activeQueries' | 'changes' | 'dataSyncService' | 'fetchService' | 'localCopy'> {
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
      executeOperationInOffline: createLocalExecutor(executeOffline, context),
      shadow: new ShadowCalls(apolloClient, context),
      silence: new ServerSilence(),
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
    return respond((end) => {
      end.addEventListener('abort', endEntry);
      const networkOnly = this.isNetworkOnly(operation);
      if (networkOnly) return this.passToNetwork(operation, networkOnly, () => ask(forward(operation), end));
      const handles = createAbortHandles(end, operation.getContext().fetchOptions?.signal);
      return this.chooseRoad(operation, forward, handles);
    });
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

  private async passToNetwork(
    operation: Operation,
    networkOnly: string,
    askServer: () => Promise<FetchResult>,
  ): Promise<FetchResult> {
    if (mayBuildOnQueued(operation)) await this.earlierChanges.send();
    unmarkOnlineOnly(operation);
    this.logger.info('pass network only query to network', {
      ...summarizeOperation(operation),
      networkOnly,
    });
    return askServer();
  }

  private chooseRoad(operation: Operation, forward: NextLink, handles: AbortHandles): Promise<FetchResult> {
    const { offlineController, onlineController } = handles;
    if (isOfflineOnly(operation)) {
      unmarkOfflineOnly(operation);
      this.ofLogger.info('pass offline only marked query to offline', summarizeOperation(operation));
      return handleTerminatingInOffline(this.services, operation, { offlineController, storeToQueue: false });
    }
    const answer = () =>
      this.isServerInReach(operation)
        ? this.chooseOnlineRoad(operation, forward, handles)
        : handleTerminatingInOffline(this.services, operation, { offlineController, storeToQueue: true });
    if (!isMutationOperation(operation)) return answer();
    // The server may have done the work and only its answer be lost: the queue repeats the request under this id.
    const uid = getChangeUid(operation);
    operation.setContext(withRequestId(uid));
    const { query: mutation, variables } = operation;
    return this.services.changes.inHand.keepWhile(uid, { mutation, variables }, () =>
      // Where the device answers first, a change is in the queue before it is sent.
      this.isDeviceFirst ? answer() : this.earlierChanges.takeTurn(answer, () => onlineController.abort()),
    );
  }

  private isServerInReach({ operationName }: Operation): boolean {
    const { networkStatus } = this.context;
    // The calendar calls itself offline until it has caught up, and so long the copy is old.
    return isOfflineFirstExcluded(operationName) ? networkStatus.isRealOnline() : networkStatus.isOnline();
  }

  private async chooseOnlineRoad(
    operation: Operation,
    forward: NextLink,
    handles: AbortHandles,
  ): Promise<FetchResult> {
    const { services } = this;
    const { offlineController, onlineController } = handles;
    const isMutation = isMutationOperation(operation);
    const isOfflineFirst = this.takesOfflineFirstRoad(operation);
    const needsBearing = !(isOfflineFirst && isMutation) && !isStubbedOperation(operation);
    const bearing = needsBearing ? await this.getBearing(operation) : 'none';
    if (bearing === 'none' && !this.isLeftToQueue(operation)) {
      const answer = await (isOfflineFirst
        ? new OfflineFirstRace(services, operation, handles).run()
        : this.askServerFirst(operation, forward, handles));
      // What the last page had in hand when it ended may have come to light meanwhile.
      const isAnyLate = !isMutation && this.context.unsentFlag.get();
      return isAnyLate ? this.addQueued(operation, answer, this.listQueued()) : answer;
    }
    // A change has to go behind them, and the server's answer to a query would be without them.
    const askDevice = () =>
      handleTerminatingInOffline(services, operation, {
        offlineController,
        storeToQueue: true,
        isPartEnough: bearing === 'held back',
      });
    if (isMutation)
      return askDevice().catch(async (error: unknown) => {
        if (getRefusalType(error) !== 'not_found') throw error;
        const { events } = getOperationSubject(operation);
        // The copy may be without an event that others have just made or moved, unless it was deleted here.
        if ((await this.listQueued()).some((uid) => events.includes(uid))) throw error;
        return this.askServerFirst(operation, forward, handles);
      });
    this.ofLogger.warn('skip readonly operation real api call - have running mutations', {
      ...summarizeOperation(operation),
      running: services.running.mutationNames,
    });
    const answer = askDevice();
    // Only the server knows what a change has done to other calendars, such as a guest's.
    if (bearing === 'held back' || services.running.hasMutations)
      void new OfflineFirstRace(services, operation, handles).catchUp(answer);
    return answer.catch((error: unknown) => {
      if (!isNetworkError(error)) throw error;
      return this.completeWithChanges(operation, () => ask(forward(operation), onlineController.signal));
    });
  }

  private askServerFirst(
    operation: Operation,
    forward: NextLink,
    handles: AbortHandles,
  ): Promise<FetchResult> {
    const { services } = this;
    const askServer = () => handleInOnlineWithOfflineFallback(services, operation, forward, handles);
    return this.isDeviceFirst && this.isServerNeeded(operation)
      ? services.localCopy.passOver(operation, askServer)
      : askServer();
  }

  /** For days of which the device has no copy: what cannot be sent yet has to show among the server's events. */
  private async completeWithChanges(
    operation: Operation,
    askServer: () => Promise<FetchResult>,
  ): Promise<FetchResult> {
    await this.earlierChanges.send();
    const queued = this.listQueued();
    return this.addQueued(operation, await askServer(), queued);
  }

  /** The uids of the events that the queue is about. Never fails. */
  private listQueued(): Promise<readonly string[]> {
    return this.services.changes.listEvents().catch(() => []);
  }

  private async addQueued(
    operation: Operation,
    answer: FetchResult,
    queued: Promise<readonly string[]>,
  ): Promise<FetchResult> {
    const uids = await queued;
    if (!answer.data?.events || uids.length === 0) return answer;
    return this.services
      .executeOperationInOffline(operation)
      .then((read) => replaceEvents(answer, read, uids))
      .catch(() => answer);
  }

  /**
   * From there a change goes out at once all the same. Nobody has to wait for a server that is silent, and what others have
   * written since the tap stays.
   */
  private isLeftToQueue(operation: Operation): boolean {
    if (!isMutationOperation(operation) || isServerFirst(operation)) return false;
    const { madeAt = Number.POSITIVE_INFINITY } = operation.getContext();
    const isLate = Date.now() - madeAt > LATE_CHANGE_MS;
    return (isLate || this.services.silence.isKnown) && this.context.isDatabaseHealthy();
  }

  private isServerNeeded(operation: Operation): boolean {
    return isServerFirst(operation) || this.services.localCopy.isBehind(operation);
  }

  private async getBearing(operation: Operation): Promise<Bearing> {
    const bearing = await this.earlierChanges.getBearing(operation);
    if (bearing !== 'on their way' || !this.isServerNeeded(operation)) return bearing;
    // Once they have arrived the server can be asked. Nobody waits long to see what they have just made.
    await this.earlierChanges.send(isServerFirst(operation) ? undefined : LATE_SIGHT_MS);
    return this.earlierChanges.getBearing(operation);
  }

  private takesOfflineFirstRoad(operation: Operation): boolean {
    if (!this.isDeviceFirst || this.isServerNeeded(operation)) return false;
    const isExcluded = isOfflineFirstExcluded(operation.operationName);
    if (!isExcluded && !isStubbedOperation(operation)) return true;
    const kind = isExcluded ? 'unsupported' : 'stubbed';
    this.ofLogger.info(`pass ${kind} operation to online with fallback`, summarizeOperation(operation));
    return false;
  }
}

/** A copy that has begun anew may lack some. */
function replaceEvents(
  answer: FetchResult,
  { data: read }: FetchResult,
  uids: readonly string[],
): FetchResult {
  const ofServer: ServerEvent[] = answer.data?.events ?? [];
  const ofCopy: ServerEvent[] = read?.events ?? [];
  const own = ofCopy.filter(({ uid }) => uids.includes(uid));
  const others = ofServer.filter((event) => !own.some(({ uid }) => uid === event.uid));
  return { ...answer, data: { ...answer.data, events: [...others, ...own] } };
}

/** A change that only the server can make may need one that still waits here. */
function mayBuildOnQueued(operation: Operation): boolean {
  if (isOnlineOnly(operation) || isBackendSync(operation)) return false;
  return isMutationOperation(operation) && !operation.getContext()[IS_OAUTH_REST_FLAG];
}
