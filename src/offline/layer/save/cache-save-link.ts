import {
  ApolloLink,
  type FetchResult,
  type NextLink,
  type Observable,
  type Operation,
} from '@apollo/client/core';
import { hasResultErrors, isMutationOperation } from '@/foundation/errors';
import { noop } from '@/foundation/functions';
import type { OfflineLogger } from '@/offline/backend';
import {
  inList,
  isDeleteOfflineCreatedDisallowed,
  isOfflineCacheSaveDisallowed,
  isPrefetch,
} from '@/offline/backend/operations';
import { waitAtMost } from '../clock';
import { summarizeOperation, summarizeResult } from '../link/graphql-results';
import { ask, respond } from '../link/observables';
import { setSaveDisallowed } from '../link/running-operations';
import type { OfflineContext } from '../offline-platform';
import { type AnswerBase, COPY_WAIT_MS, type LocalChanges, UnsentChangesError } from '../queue/local-changes';
import { HeldBack } from '../queue/sending-plan';
import type { ActiveQueries } from '../refresh/active-queries';
import { reportFailure } from '../report-failure';

/** How long a screen's request, and then its answer, waits for the local database before it goes on without. */
const DATABASE_WAIT_MS = 250;

/** In the context of a request: gets the write of its answer, which fails when nothing was stored. */
export interface SaveWatcher {
  onCacheSave?: (save: Promise<void>) => void;
}

export interface CacheSaveServices {
  context: OfflineContext;
  changes: LocalChanges;
  activeQueries: ActiveQueries;
}

interface CacheSaveOptions<Data> {
  operationName: string | readonly string[];
  onResponse: (answer: {
    operation: Operation;
    data: Data;
    deleteCreatedInOffline: boolean;
    heldBack: HeldBack;
  }) => Promise<unknown>;
  /** Only what the offline layer has asked for itself is stored. */
  markOnly?: boolean;
  /** The answer goes on without waiting for the write. */
  shadow?: boolean;
  /** Nothing that is made on the device changes it. Every answer is stored then, however long the database takes. */
  isServersOwn?: boolean;
}

/** Stores the server's answers to an operation in the local copy. A write that fails never fails the operation. */
export class CacheSaveLink<Data> extends ApolloLink {
  private readonly logger: OfflineLogger;

  constructor(
    private readonly options: CacheSaveOptions<Data>,
    private readonly services: CacheSaveServices,
  ) {
    super();
    this.logger = services.context.loggerSpace.scope('apollo-cache-save-link');
  }

  override request(operation: Operation, forward: NextLink): Observable<FetchResult> {
    const { isServersOwn, operationName, markOnly, shadow } = this.options;
    if (!inList(operation.operationName, operationName)) return forward(operation);
    const skipByMark = Boolean(markOnly) && !isPrefetch(operation);

    return respond(async (end) => {
      // Before the request: the answer knows nothing of what is changed from now on.
      const base = skipByMark || isServersOwn ? undefined : await this.readBase(operation);
      const result = await ask(forward(operation), end);
      const save = this.save(operation, result, { skipByMark, base });
      const { onCacheSave }: SaveWatcher = operation.getContext();
      onCacheSave?.(save);
      const ended = save.catch(noop);
      // A web view in which something was changed may close with the answer.
      if (!shadow) await this.limit(ended, isMutationOperation(operation) ? COPY_WAIT_MS : DATABASE_WAIT_MS);
      return result;
    });
  }

  private async readBase(operation: Operation): Promise<AnswerBase | undefined> {
    const read = this.services.changes.getAnswerBase().catch(noop);
    const base = isPrefetch(operation) ? await read : await this.limit(read);
    if (!base) setSaveDisallowed(operation, true);
    return base ?? undefined;
  }

  private limit<T>(work: Promise<T>, limitMs = DATABASE_WAIT_MS): Promise<T | undefined> {
    return waitAtMost(this.services.context.clock, limitMs, work);
  }

  private async save(
    operation: Operation,
    result: FetchResult,
    { skipByMark, base }: { skipByMark: boolean; base: AnswerBase | undefined },
  ): Promise<void> {
    const { activeQueries, changes } = this.services;
    const { logger } = this;
    const { isServersOwn = false, onResponse } = this.options;
    const skipByErrors = hasResultErrors(result);
    const skipByDisallow = !isServersOwn && isOfflineCacheSaveDisallowed(operation);
    const reasons = { ...summarizeOperation(operation), skipByErrors, skipByMark, skipByDisallow };
    try {
      if (skipByErrors || skipByDisallow || !(base || isServersOwn)) throw new UnsentChangesError();
      const deleteCreatedInOffline = !isDeleteOfflineCreatedDisallowed(operation);
      logger.debug('save cache', { ...summarizeOperation(operation), ...summarizeResult(result) });
      // The operation's name says which document this answers.
      const data = result.data as Data;
      const heldBack = base?.heldBack ?? new HeldBack();
      const write = () => onResponse({ operation, data, deleteCreatedInOffline, heldBack });
      await (base ? changes.storeAnswer(base, write) : write());
    } catch (error) {
      if (error instanceof UnsentChangesError) logger.warn('cache save skipped', reasons);
      else
        reportFailure(this.services.context, logger, 'error on cache save on', error, {
          issueKey: 'offline-cache-save',
          keys: { operationName: operation.operationName },
        });
      throw error;
    }
    activeQueries.updateActiveQueriesDebounced({
      reason: { type: 'cache-update', action: operation.operationName, operation },
      logger,
      // The screens have had the device's answer, which has now become newer.
      force: base?.heldBack.isEmpty === false || undefined,
    });
  }
}
