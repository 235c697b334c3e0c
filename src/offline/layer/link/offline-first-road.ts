/*
 * Asks the device's copy and the server at once and gives the caller the first usable answer. Both
 * sides are turned into outcomes, which are raced; a local answer that failed, is empty or is
 * partial gives way to the server's, and a server out of reach gives way to the device. Whichever
 * wins, the other side is still followed up: the copy is brought up to date and active queries are
 * refreshed. An instance serves one operation, since it holds the state of that operation's
 * confirmation and of the copy's revision.
 */
import type { FetchResult, Operation } from '@apollo/client/core';
import { createOpenPromise } from '@/foundation/async';
import { hasResultErrors, isAbortError, isMutationOperation } from '@/foundation/errors';
import { noop } from '@/foundation/functions';
import type { OfflineLogger, ServerEvent } from '@/offline/backend';
import { waitAtMost } from '../clock';
import { getChangeUid } from '../queue/http-queue';
import { COPY_WAIT_MS } from '../queue/local-changes';
import { reportFailure } from '../report-failure';
import type { AbortHandles } from './abort-handles';
import { isOfflineDataEmpty, summarizeOperation, summarizeResult } from './graphql-results';
import { handleTerminatingInOffline } from './offline-road';
import type { OperationOutcome } from './operation-outcome';
import type { RoadServices } from './road-services';
import { sendShadowMutation } from './shadow-mutation';

interface Parts {
  local: Promise<OperationOutcome>;
  /** Gives nothing when the server was not asked. */
  network: Promise<OperationOutcome | undefined>;
}

/**
 * Never rejects: a failure becomes an outcome with the error as its data. So the local part can be
 * raced and awaited in several places without a catch, and an abort stays distinct from an error.
 */
function toLocalOutcome(result: Promise<FetchResult>): Promise<OperationOutcome> {
  return result.then(
    (data) => ({ source: 'offline', state: 'fulfilled', data }),
    (error: unknown) => ({
      source: 'offline',
      state: isAbortError(error) ? 'aborted' : 'error',
      data: error,
    }),
  );
}

/** One operation that the device and the server are asked at once; the first answer worth showing counts. */
export class OfflineFirstRace {
  private readonly logger: OfflineLogger;
  private readonly isMutation: boolean;
  /**
   * Tells the sender of a change whether the caller got an answer without errors. The first
   * resolve counts.
   */
  private readonly isConfirmed = createOpenPromise<boolean>();
  /** Of the local copy, when it was read. */
  private copyRevision = 0;

  constructor(
    private readonly services: RoadServices,
    private readonly operation: Operation,
    private readonly handles: AbortHandles,
  ) {
    this.logger = services.context.loggerSpace.scope('offline-first');
    this.isMutation = isMutationOperation(operation);
  }

  async run(): Promise<FetchResult> {
    this.logger.info(`executing ${this.operation.operationName}`);
    try {
      const answer = await this.choose(this.isMutation ? this.startMutation() : this.startQuery());
      // Of an answer with errors the caller tells by itself.
      this.isConfirmed.resolve(!hasResultErrors(answer));
      return answer;
    } finally {
      // Has no effect after the resolve above. When choose has thrown, it keeps whoever waits for
      // the confirmation from waiting forever.
      this.isConfirmed.resolve(false);
      // After a local answer the request goes on: it brings the local copy up to date.
      this.handles.letRequestGoOn();
    }
  }

  /**
   * For a question that only the device can answer as long as changes are on their way: the server's answer, which comes
   * after them, brings the local copy up to date, and with that the screens.
   */
  async catchUp(local: Promise<FetchResult>): Promise<void> {
    // A signal that nobody aborts: the request outlives the caller, who already has the local
    // answer.
    const network = this.services.shadow.query(this.operation, new AbortController().signal);
    await this.endNetworkPart(await network, toLocalOutcome(local));
  }

  private startQuery(): Parts {
    const { operation, services, handles } = this;
    return {
      network: services.shadow.query(operation, handles.onlineController.signal),
      local: this.readCopy(),
    };
  }

  private readCopy(): Parts['local'] {
    const { operation, services, handles } = this;
    // Noted before the read starts, so that a write during the read shows as a difference
    // afterwards. Noted later, it would hide that write and let an old answer pass for a current
    // one.
    this.copyRevision = services.localCopy.revision;
    return toLocalOutcome(services.executeOperationInOffline(operation, handles.offlineController.signal));
  }

  private startMutation(): Parts {
    const { operation, services } = this;
    const uid = getChangeUid(operation);
    // The local execution gets no abort signal, unlike a query's: a caller who gives up does not
    // stop a change that is already in the queue.
    const change = services.changes.addToQueue(uid, operation, () =>
      services.executeOperationInOffline(operation),
    );
    return {
      network: sendShadowMutation(services, {
        ...change,
        uid,
        operation,
        isConfirmed: this.isConfirmed.promise,
      }),
      local: toLocalOutcome(change.applied),
    };
  }

  /**
   * Races the two parts and decides what the winner is worth. The follow-up of the network part is
   * attached before the race, so it takes place whoever wins.
   */
  private async choose({ local, network }: Parts): Promise<FetchResult> {
    const { logger, operation } = this;
    void network.then((outcome) => this.endNetworkPart(outcome, local));

    // A server that was not asked gives undefined at once, which would win the race with nothing;
    // the local part stands in for it.
    const winner = await Promise.race([local, network.then((outcome) => outcome ?? local)]);
    const title = `executing ${operation.operationName} result promise`;
    logger.info(`${title} wins - ${winner.source}`);
    logger.debug(
      `${title} ${winner.source} response`,
      winner.state === 'fulfilled' ? summarizeResult(winner.data) : winner,
    );

    if (winner.source === 'offline') return this.actOnLocalAnswer(winner, network);
    // The network failed before the device had answered, so the local outcome is awaited and
    // judged as if it had come first.
    if (winner.state === 'net-error') {
      logger.warn('fallback operation to offline', { ...summarizeOperation(operation), reason: winner });
      return this.actOnLocalAnswer(await local, network);
    }
    if (winner.state === 'aborted') logger.warn('request aborted', summarizeOperation(operation));
    // The server was faster with a change. The caller waits for the local copy too, but no longer
    // than COPY_WAIT_MS; the refresh comes after the local part even if that takes longer, as it
    // would otherwise show the copy without the change.
    if (this.isMutation && winner.state === 'fulfilled') {
      void local.then(() => this.refreshAfter(winner));
      await waitAtMost(this.services.context.clock, COPY_WAIT_MS, local);
    }
    return this.unwrap(winner);
  }

  /**
   * Returns the local answer only if it is fulfilled, not empty and, for a query, complete and
   * still current. An abort is thrown on; the other cases wait for the network part.
   */
  private async actOnLocalAnswer(answer: OperationOutcome, network: Parts['network']): Promise<FetchResult> {
    const { logger, operation } = this;
    const { operationName } = operation;
    const { context, localCopy } = this.services;
    if (answer.state === 'aborted') {
      logger.warn('request aborted', summarizeOperation(operation));
      throw answer.data;
    }
    if (answer.state !== 'fulfilled') {
      const { data, source, state } = answer;
      reportFailure(context, logger, 'offline operation failed', data, {
        detail: { data, state },
        issueKey: 'offline-first',
        keys: { action: `offline-first:${operationName}`, source },
      });
      context.sendStatistic('offline_first', { i: { error: 1 }, dwh: { operationName } });
      return this.fallBackToNetwork(answer, network, answer);
    }
    if (isOfflineDataEmpty(operation, answer.data)) {
      return this.fallBackToNetwork(answer, network, { reason: 'offline data empty', data: answer.data });
    }
    const data = this.isMutation ? answer.data : await localCopy.answer(operation, answer.data);
    // Checked after the await, since the copy may change during it as well. If the revision was 7
    // at the start and is 8 now, the copy is read again and judged from the top, until a read
    // passes without a write in between.
    if (!this.isMutation && localCopy.revision !== this.copyRevision)
      return this.actOnLocalAnswer(await this.readCopy(), network);
    if (!data) return this.fallBackToNetwork(answer, network, { reason: 'offline data partial' });
    context.sendStatistic('offline_first', { i: { success: 1 }, dwh: { operationName } });
    // The caller has the local answer by now; what the server says later reaches the screens
    // through this refresh.
    void network.then((response) => this.refreshAfter(response));
    return data;
  }

  private async fallBackToNetwork(
    local: OperationOutcome,
    network: Parts['network'],
    reason: object,
  ): Promise<FetchResult> {
    this.logger.warn('fallback operation to online', { ...summarizeOperation(this.operation), reason });
    // There is no time limit here: the wait lasts as long as the request does.
    const outcome = await network;
    // A change must not overtake those that wait.
    if (!outcome) return this.unwrap(local);
    // For a change, a net-error is thrown to the caller. A query goes to the local backend once
    // more, this time with the network error at hand.
    if (outcome.state !== 'net-error' || this.isMutation) return this.unwrap(outcome);
    // A day without events is no failure just because the network has gone.
    const { offlineController } = this.handles;
    return handleTerminatingInOffline(this.services, this.operation, {
      offlineController,
      storeToQueue: true,
      networkError: outcome.data,
    });
  }

  /**
   * Turns an outcome back into a result or a rejection. Only what came from the server is noted as
   * shown.
   */
  private unwrap(outcome: OperationOutcome): FetchResult {
    if (outcome.state !== 'fulfilled') throw outcome.data;
    if (outcome.source === 'online') this.services.localCopy.noteShown(this.operation, outcome.data);
    return outcome.data;
  }

  /**
   * Brings the copy in line with the server's outcome. A change that the server took but the
   * device failed to apply needs a sync, and so does a query the server answered with an error. A
   * fulfilled outcome otherwise leads to a check of the single event. A change that ended in a
   * net-error does nothing here.
   */
  private async endNetworkPart(outcome: OperationOutcome | undefined, local: Parts['local']): Promise<void> {
    if (!outcome) return;
    // A change comes from the queue again.
    if (!this.isMutation && outcome.state === 'net-error')
      this.services.dataSyncService.backendSync.retryLater();
    const isBehind = this.isMutation && outcome.state === 'fulfilled' && (await local).state !== 'fulfilled';
    if (isBehind || (!this.isMutation && outcome.state === 'error'))
      await this.services.dataSyncService.syncFromServer({ categories: ['caldav'] });
    else if (outcome.state === 'fulfilled') await this.storeNewerEvent(await local, outcome.data);
  }

  private async refreshAfter(response: OperationOutcome | undefined): Promise<void> {
    // Net-errors and other errors do pass on to the active queries; only an abort, a missing login
    // or a server not asked ends here.
    if (!response || response.state === 'aborted' || response.state === 'no-auth') return;
    const { operation, logger } = this;
    await this.services.activeQueries.updateActiveQueries({
      reason: { type: 'online-resp', action: operation.operationName, operation, response },
      logger,
    });
  }

  /**
   * Lists are stored as they arrive, but the answer for a single event has only its first guests. If the device kept
   * its older version, the event's form would show that, and a save would bring it back.
   */
  private async storeNewerEvent(local: OperationOutcome, { data }: FetchResult): Promise<void> {
    const event: ServerEvent | undefined = data?.event;
    const stored: ServerEvent | undefined = local.state === 'fulfilled' ? local.data.data?.event : undefined;
    // Lists have no single event and stop here, as does a failed local read. An equal updatedAt
    // means the copy already has this version, which spares a request.
    if (!event || !stored || event.updatedAt === stored.updatedAt) return;
    const { uid, calendar, isVirtual, recurrenceID } = event;
    // A virtual event is fetched with a null recurrenceID even if it has one; an event that is not
    // virtual keeps its own.
    const uri = { uid, calendar: calendar.uid, recurrenceID: (!isVirtual && recurrenceID) || null };
    // Where this fails, the next sync brings it.
    await this.services.fetchService.fetchEventsByUris([uri]).catch(noop);
  }
}
