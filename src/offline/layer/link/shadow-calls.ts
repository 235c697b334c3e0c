import type { Operation } from '@apollo/client/core';
import type { GraphqlClient } from '@/client/graphql';
import { createTurns } from '@/foundation/async';
import { AbortedByController, isAbortError, isAuthError, withAbortSignal } from '@/foundation/errors';
import type { EventRecord, OfflineLogger } from '@/offline/backend';
import { markOnlineOnly } from '@/offline/backend/operations';
import { waitAtMost } from '../clock';
import type { OfflineContext } from '../offline-platform';
import { getEventUri, isDeletion } from '../queue/change-subject';
import { listRequests } from '../queue/list-requests';
import { COPY_WAIT_MS } from '../queue/local-changes';
import { callInTime, type DoneChange, getVerdict, sendChange } from '../queue/send-change';
import { reportFailure } from '../report-failure';
import { isPassingFailure, summarizeOperation, summarizeResult } from './graphql-results';
import type { OperationOutcome } from './operation-outcome';

function getFailureState(error: unknown): Exclude<OperationOutcome['state'], 'fulfilled'> {
  if (isAbortError(error)) return 'aborted';
  if (isPassingFailure(error)) return 'net-error';
  return isAuthError(error) ? 'no-auth' : 'error';
}

/** Requests to the server beside a local answer. They enter the client's chain at its top, and never fail. */
export class ShadowCalls {
  private readonly logger: OfflineLogger;
  /** No change waits for a query: behind one that the server never answers, later changes would pass it. */
  private readonly turns = createTurns<'change' | 'query'>();
  private realApiCalls = 0;

  constructor(
    private readonly client: GraphqlClient,
    private readonly context: OfflineContext,
  ) {
    this.logger = context.loggerSpace.scope('offline-first');
  }

  changeInTurn<T>(call: () => Promise<T>): Promise<T> {
    return this.turns.take('change', call);
  }

  /** Never fails. */
  whenChangesEnd(): Promise<void> {
    return this.changeInTurn(async () => undefined);
  }

  /** One after the other, in the order of their start, and behind the changes that have begun. */
  query(operation: Operation, signal: AbortSignal): Promise<OperationOutcome> {
    const changed = this.whenChangesEnd();
    return this.turns.take('query', () => changed.then(() => this.askServer(operation, signal)));
  }

  /**
   * Rejects when an answer is to other hours than the event's, when others have made something else of what is to be deleted
   * than the device's copy has, or when nobody can tell.
   */
  async checkOutdated(
    { query: mutation, variables }: Operation,
    readCopies: (events: readonly string[]) => Promise<EventRecord[]>,
  ): Promise<void> {
    const { clock } = this.context;
    const knownUri = getEventUri(variables);
    const former = isDeletion(variables)
      ? await waitAtMost(clock, COPY_WAIT_MS, readCopies([knownUri.uid]))
      : undefined;
    if (!variables.hours && !former?.length) return;
    await callInTime(clock, (context) =>
      listRequests(this.client, clock, { mutation, variables }, context, { knownUri, former }),
    );
  }

  private askServer(operation: Operation, signal: AbortSignal): Promise<OperationOutcome> {
    return this.shadowCallRealApi(operation, getFailureState, async (variables) => {
      if (signal.aborted) throw new AbortedByController();
      const { data } = await this.client.query({
        query: operation.query,
        variables,
        fetchPolicy: 'no-cache',
        errorPolicy: 'none',
        context: withAbortSignal(signal),
      });
      return { data: { data } };
    });
  }

  /** The network may be lost, and others go on until it is back. */
  mutate(operation: Operation, uid: string): Promise<OperationOutcome> {
    const { clock } = this.context;
    const { madeAt = clock.now(), former } = operation.getContext();
    // Whatever is no refusal is left to the queue.
    const getState = (error: unknown) =>
      getVerdict(error, operation.operationName) === 'refused' ? 'error' : 'net-error';
    return this.shadowCallRealApi(operation, getState, (variables) =>
      sendChange(this.client, clock, { uid, mutation: operation.query, variables, madeAt, former }),
    );
  }

  private async shadowCallRealApi(
    operation: Operation,
    getState: typeof getFailureState,
    callRealApi: (variables: Operation['variables']) => Promise<DoneChange>,
  ): Promise<OperationOutcome> {
    const { logger } = this;
    this.realApiCalls += 1;
    const detail = { ...summarizeOperation(operation), cid: this.realApiCalls };
    logger.info('shadow call real api', detail);
    try {
      const done = await callRealApi(markOnlineOnly({ ...operation.variables }));
      logger.info('shadow call real api success', detail);
      logger.debug('shadow call real api response', { ...detail, result: summarizeResult(done.data) });
      return { source: 'online', state: 'fulfilled', ...done };
    } catch (error) {
      const state = getState(error);
      if (state === 'aborted') {
        logger.warn('shadow call real api aborted', detail);
      } else {
        reportFailure(this.context, logger, 'shadow call real api error', error, {
          detail: { ...detail, state },
          issueKey: 'offline-first',
          ignore: ['network'],
          keys: { action: `shadow-api:${operation.operationName}` },
        });
      }
      return { source: 'online', state, data: error };
    }
  }
}
