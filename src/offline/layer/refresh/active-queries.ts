import type { FetchResult, ObservableQuery, Operation, OperationVariables } from '@apollo/client/core';
import { getDefaultValues, getOperationDefinition } from '@apollo/client/utilities';
import { isEqual } from 'es-toolkit';
import { debounce } from 'es-toolkit/compat';
import type { GraphqlClient } from '@/client/graphql';
import { noop } from '@/foundation/functions';
import { hasKey } from '@/foundation/guards';
import type { OfflineLogger } from '@/offline/backend';
import {
  isOfflineFirstExcluded,
  isOfflineOperation,
  isStubbedQuery,
  markOfflineOnly,
  markOnlineOnly,
  unmarkOfflineOnly,
  unmarkOnlineOnly,
} from '@/offline/backend/operations';
import { waitAtMost } from '../clock';
import type { OfflineContext } from '../offline-platform';
import type { LocalChanges } from '../queue/local-changes';
import { reportFailure } from '../report-failure';
import type { LocalCopy } from './local-copy';
import type { RefreshReason } from './refresh-reason';
import { showOnScreens } from './show-on-screens';

export interface RefreshOptions {
  reason: RefreshReason;
  logger: OfflineLogger;
  /** Without it only a calendar that answers locally first is refreshed. */
  force?: boolean;
}

function isRefreshed(query: ObservableQuery): boolean {
  const name = query.queryName ?? '';
  return isOfflineOperation(name) && !isOfflineFirstExcluded(name) && !isStubbedQuery(query);
}

function getName({ queryName }: ObservableQuery): string {
  return queryName ?? '<<unknown>>';
}

/** Such as the invitations. The copy answers for the server alone while that is out of reach or changes are on their way. */
const asksServerFirst = (query: ObservableQuery) => isOfflineFirstExcluded(getName(query));

/** A server that falls silent again must not hold up the end of a sync. */
const SERVER_WAIT_MS = 5000;

/** Shows the screens what the local copy holds now. */
export class ActiveQueries {
  readonly updateActiveQueriesDebounced: ((options: RefreshOptions) => unknown) & { cancel(): void };
  private lastRefresh = 0;
  /** The refresh that each query shows. */
  private readonly shown = new WeakMap<ObservableQuery, number>();

  constructor(
    private readonly client: GraphqlClient,
    private readonly changes: Pick<LocalChanges, 'getRevision'>,
    private readonly localCopy: LocalCopy,
    private readonly context: OfflineContext,
  ) {
    const { refreshDelayMs, refreshMaxWaitMs } = context.settings;
    this.updateActiveQueriesDebounced = debounce(
      (options: RefreshOptions) => this.updateActiveQueries(options),
      refreshDelayMs,
      { maxWait: refreshMaxWaitMs },
    );
  }

  /** Never fails. */
  async updateActiveQueries({ reason, logger, force }: RefreshOptions): Promise<void> {
    const { settings, isDatabaseHealthy, onQueriesUpdated } = this.context;
    if (!(force ?? settings.isOfflineFirst) || !isDatabaseHealthy()) return;
    const detail = { reason: reason.type, action: reason.action };
    try {
      const active = [...this.client.getObservableQueries('active').values()];
      const toUpdate = active.filter(isRefreshed);
      const toSkipNames = active.filter((query) => !isRefreshed(query)).map(getName);
      logger.info('update active queries', { toUpdateNames: toUpdate.map(getName), toSkipNames, ...detail });
      onQueriesUpdated?.({ reason });
      const results = await Promise.all(toUpdate.map((query) => this.tryRefresh(query, reason, logger)));
      logger.debug('update active queries results', { results });
      if (force && reason.type === 'offline-sync')
        await waitAtMost(this.context.clock, SERVER_WAIT_MS, this.askAgain(asksServerFirst));
    } catch (error) {
      logger.error('failed to perform update active queries', { error, ...detail });
    }
  }

  /** The server's answer to a question that the device has answered in its place. */
  async showLate({ operationName, query, variables }: Operation, answer: FetchResult): Promise<void> {
    // It is without what waits here. Once that is sent, a sync follows.
    if (!answer.data || this.context.unsentFlag.get()) return;
    // A request has them, and a screen does not.
    const defaults = getDefaultValues(getOperationDefinition(query));
    // What nobody shows may be a part that was never meant for the screens, such as an event with one of its guests.
    const isShown = (shown: ObservableQuery) =>
      getName(shown) === operationName &&
      shown.options.fetchPolicy !== 'no-cache' &&
      isEqual({ ...defaults, ...shown.variables }, variables);
    if (![...this.client.getObservableQueries('active').values()].some(isShown)) return;
    this.localCopy.noteShown({ query, variables }, answer);
    await showOnScreens(this.client, { query, variables }, answer.data);
  }

  /** For a copy that can no longer be relied on: what the screens have of it may be old, and nothing would tell them. */
  async leaveCopy(): Promise<void> {
    if (this.context.networkStatus.isOnline()) await this.askAgain(isRefreshed);
  }

  private async askAgain(isMeant: (query: ObservableQuery) => boolean): Promise<void> {
    const active = this.client.getObservableQueries('active');
    await Promise.allSettled([...active.values()].filter(isMeant).map((query) => query.refetch()));
  }

  private async tryRefresh(
    query: ObservableQuery,
    { type, action }: RefreshReason,
    logger: OfflineLogger,
  ): Promise<boolean> {
    try {
      if (query.options.fetchPolicy === 'no-cache') await refetch(query, markOfflineOnly);
      else await this.refreshInCache(query, type);
      return true;
    } catch (error) {
      const name = getName(query);
      reportFailure(this.context, logger, `failed to refetch query "${name}"`, error, {
        detail: { action, variables: query.variables },
        issueKey: 'offline-update',
        keys: { action: `update-refetch:${name}`, reason: `action:${action}` },
      });
      // Its form is still open, and only the server can say that it is gone, or is called otherwise. What people see as the
      // network may be held offline until the sync has ended.
      if (name === 'FetchEvent' && this.context.networkStatus.isRealOnline())
        await refetch(query, markOnlineOnly).catch(noop);
      return false;
    }
  }

  /** Past the watched query, whose screen would show that it is loading and see its variables change. */
  private async refreshInCache(observed: ObservableQuery, reason: RefreshReason['type']): Promise<void> {
    const { query, variables } = observed;
    this.lastRefresh += 1;
    const refresh = this.lastRefresh;
    const revision = await this.changes.getRevision();
    const { revision: copyRevision } = this.localCopy;
    const { networkStatus, settings } = this.context;
    const isServersTurn = () => {
      if (!settings.isOfflineFirst || !networkStatus.isOnline()) return false;
      // The server has nothing to say of what it never had, and nobody may know yet that the network is gone.
      return reason === 'undo'
        ? this.localCopy.isPassedOver({ query, variables })
        : this.localCopy.isBehind({ query, variables });
    };
    if (isServersTurn()) return;
    const asksServer = await this.isServerAsked(variables, reason);
    const markForRoad = asksServer ? markOnlineOnly : markOfflineOnly;
    const { data: read } = await this.client.query({
      query,
      variables: markForRoad({ ...variables }),
      fetchPolicy: 'no-cache',
      // One that is under way may have read the copy before the change.
      context: { queryDeduplication: false },
    });
    // The server has been asked in place of the copy.
    if (!this.context.isDatabaseHealthy()) return;
    const word = asksServer ? { data: read } : await this.localCopy.hear({ query, variables }, read);
    if (!word || (!asksServer && isServersTurn())) return;
    // What was changed here meanwhile would be gone from the screen, and so would what it has had from the server.
    const isOutdated = (await this.changes.getRevision()) !== revision;
    if (isOutdated || this.localCopy.revision !== copyRevision) return this.refreshInCache(observed, reason);
    // On a slow database a later refresh may have read the copy sooner.
    if ((this.shown.get(observed) ?? 0) > refresh) return;
    this.shown.set(observed, refresh);
    const { data } = word;
    // Most refreshes find nothing new; a list of events alone is written faster than it is read for comparing.
    if (!hasKey(data, 'events') && isEqual(this.client.readQuery({ query, variables }), data)) return;
    await showOnScreens(this.client, { query, variables }, data);
  }

  /** For days that the copy does not reach. */
  private async isServerAsked(
    variables: OperationVariables | undefined,
    reason: RefreshReason['type'],
  ): Promise<boolean> {
    // After a sync alone: the server's answer gets stored, which makes for another refresh, and so on without end.
    if (reason !== 'offline-sync' || (await this.localCopy.reachesOver(variables))) return false;
    // While changes wait, the answer would be without them.
    return !this.context.unsentFlag.get();
  }
}

/** The query goes on without the mark. */
async function refetch(
  query: ObservableQuery,
  markForRoad: (variables: OperationVariables) => OperationVariables,
) {
  try {
    await query.refetch(markForRoad({ ...query.variables }));
  } finally {
    const { variables = {} } = query;
    unmarkOfflineOnly(variables);
    unmarkOnlineOnly(variables);
  }
}
