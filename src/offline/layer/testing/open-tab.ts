/*
 * Builds a complete offline client for tests, with a function in place of the server and a network
 * that is switched by hand. Requests go from the Apollo client through a link to the transport,
 * and notices are gathered in a list. The clock, the lock and the unsent flag come from the
 * caller, so several tabs can be opened on the same ones, while each call makes its own cache,
 * network state and health service. The client is already starting when openTab returns; wait for
 * started before relying on it.
 */
import { ApolloClient, ApolloLink, type FetchResult, Observable } from '@apollo/client/core';
import { print } from '@apollo/client/utilities';
import { numberAnswer, numberQuestion } from '@/client/graphql';
import { createCache } from '@/client/graphql/cache/create-cache';
import { noop } from '@/foundation/functions';
import { createSubject } from '@/foundation/state';
import type { OfflineLogger } from '@/offline/backend';
import { DatabaseHealthService, type SyncNotice, type SyncNoticeDetail } from '@/offline/status';
import { limitAnswers, NetworkState, type SqlBridge, type WithLock } from '@/storage/db';
import type { Clock } from '../clock';
import { OfflineClient } from '../offline-client';
import type { SharedFlag } from '../offline-platform';
import { type OfflineSettings, readOfflineSettings } from '../offline-settings';
import type { ManualClock } from './manual-clock';

export type Transport = (request: {
  operationName: string;
  query: string;
  variables: object;
  requestId?: string;
  signal?: AbortSignal;
}) => Promise<FetchResult>;

/**
 * Generic in the clock, so that a test which passes a ManualClock gets it back from openTab with
 * its advance method.
 */
interface TabInit<C extends Clock> {
  login: string;
  clock: C;
  /** The device's native database; the browser's when absent. */
  sqlBridge?: SqlBridge;
  /** The device's, like the flag. */
  withLock: WithLock;
  unsentFlag: SharedFlag;
  transport: Transport;
  isOnline?: boolean;
  settings?: Partial<OfflineSettings>;
  onNotice?: (notice: SyncNotice, detail?: SyncNoticeDetail) => void;
  whenStaying?: (() => Promise<void>) | undefined;
}

const logger: OfflineLogger = {
  debug: noop,
  info: noop,
  warn: noop,
  error: noop,
  tracer: { error: noop, log: noop },
};

/**
 * Keeps two states: real changes only through setOnline, as its event source is silent, and view
 * takes its state from real unless forced. Forcing the view offline therefore leaves isRealOnline
 * true, and resetting it lets view follow real again.
 */
function createNetworkStatus(isOnline: boolean) {
  const real = new NetworkState({ eventSource: { on: noop }, forcedState: isOnline ? 'online' : 'offline' });
  const view = new NetworkState({ eventSource: real, stateSource: real });
  const doubts = createSubject<void>();
  return {
    setOnline: (flag: boolean) => real.setForcedState(flag ? 'online' : 'offline'),
    isOnline: () => view.isOnline(),
    isRealOnline: () => real.isOnline(),
    onDoubt: (listener: () => void) => doubts.subscribe(listener),
    doubt: () => doubts.dispatch(),
    onReal: real.on.bind(real),
    forceViewStatus: view.setForcedState.bind(view),
    resetForcedViewStatus: () => view.setForcedState(null),
  };
}

/**
 * Each call makes a flag of its own that starts unset; tabs share one only when they are given the
 * same object.
 */
export function createSharedFlag(): SharedFlag {
  let isSet = false;
  return {
    get: () => isSet,
    set(value) {
      isSet = value;
    },
  };
}

/** A page with offline mode, without a browser. */
export function openTab<C extends Clock>(init: TabInit<C>) {
  const { login, clock, sqlBridge, withLock, transport, isOnline = true, settings, onNotice } = init;
  const link = new ApolloLink(
    ({ operationName, query, variables, getContext }) =>
      new Observable((observer) => {
        // No teardown is returned, so unsubscribing does not reach the transport; only the signal
        // can tell it to stop.
        const { requestId, fetchOptions } = getContext();
        // Taken before the request goes out and handed over with its result, so the number follows
        // the order of asking even when answers overtake one another.
        const question = numberQuestion();
        transport({
          operationName,
          query: print(query),
          variables,
          requestId,
          signal: fetchOptions?.signal,
        }).then(
          (result) => {
            numberAnswer(result, question);
            observer.next(result);
            observer.complete();
          },
          (error: unknown) => observer.error(error),
        );
      }),
  );
  const apolloClient = new ApolloClient({ cache: createCache(), link });
  const network = createNetworkStatus(isOnline);
  const notices: SyncNotice[] = [];
  const dbEngine = sqlBridge ? 'sql-bridge' : 'idb';
  const health = new DatabaseHealthService(dbEngine);
  const offline = new OfflineClient(
    { login, apolloClient },
    {
      settings: { ...readOfflineSettings(), handlesMutations: true, stepPauseMs: 0, ...settings },
      environment: {
        dbEngine,
        // Open databases are remembered by their bridge, and each tab has its own.
        sqlBridge: limitAnswers({ send: async (type, payload) => sqlBridge?.send(type, payload) }),
        // Reported errors go to the same health service that isDatabaseHealthy asks below, so a
        // database failure can change what the client is told.
        reportDatabaseError: (error) => health.handleDatabaseError(error),
        buildVersion: 'test',
        tracer: logger.tracer,
        sendMailBridgeLog: noop,
        loggerCleaner: (batch) => batch,
      },
      loggerSpace: { scope: () => logger },
      networkStatus: network,
      clock,
      withLock,
      unsentFlag: init.unsentFlag,
      delegate: (_method, local) => local,
      isDatabaseHealthy: () => health.isHealthy(),
      whenVisible: async () => undefined,
      whenStaying: init.whenStaying ?? (async () => undefined),
      sendStatistic: noop,
      showSyncNotice: (notice, detail) => {
        // Recorded before the callback runs, so a listener that looks at notices finds the new one
        // in it.
        notices.push(notice);
        onNotice?.(notice, detail);
      },
    },
  );
  // The start is not awaited here, which leaves the test free to move the clock or switch the
  // network meanwhile.
  return { apolloClient, offline, clock, network, notices, started: offline.start() };
}

export type OpenTab<C extends Clock = ManualClock> = ReturnType<typeof openTab<C>>;
