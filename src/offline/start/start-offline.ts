import { ApolloLink } from '@apollo/client/core';
import type { GraphqlClient, SentChange } from '@/client/graphql';
import { networkStatus } from '@/client/network';
import { FOUNDATION_HANDLE_MUTATIONS_OFFLINE } from '@/config/constants';
import { createOpenPromise } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import type { OfflineApi } from '@/offline/layer';
import { unsentFlag } from '@/offline/status';
import { AppLogger } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';
import { LoadingLink } from './loading-link';

const started = createOpenPromise<OfflineApi>();
/** Once it has started. */
let startedApi: OfflineApi | undefined;
let isOn = false;

/** The page's offline client, for those who must not load it. Pending for ever where offline mode is off. */
export function whenOfflineApi(): Promise<OfflineApi> {
  return started.promise;
}

/**
 * For a change that has to ask the network this or that before it is sent. Offline mode writes it down before: when the page
 * ends meanwhile, it is made all the same, once, provided that its request has the same id.
 */
export async function keepInHand<T>(
  requestId: string,
  describe: () => SentChange | Promise<SentChange>,
  work: () => Promise<T>,
): Promise<T> {
  if (!isOn) return work();
  const change = describeSafely(describe);
  // No change goes out before the layer is there. Once it is, nothing here may wait: the page may end with the tap.
  const api = startedApi ?? (await started.promise.catch(noop));
  return api ? api.changes.inHand.keepWhile(requestId, change, work) : work();
}

/** What cannot be described the work itself will tell. */
function describeSafely(describe: () => SentChange | Promise<SentChange>): SentChange | Promise<SentChange> {
  let change: SentChange | Promise<SentChange>;
  try {
    change = describe();
  } catch (error) {
    change = Promise.reject(error);
  }
  if (change instanceof Promise) change.catch(noop);
  return change;
}

async function loadLayer(login: string, apolloClient: GraphqlClient): Promise<void> {
  try {
    const { OfflineApi } = await import('@/offline/layer');
    startedApi = OfflineApi.setup({ login, apolloClient });
    started.resolve(startedApi);
  } catch (error) {
    started.promise.catch(noop);
    started.reject(error);
    AppLogger.get().error('failed to setup client', { error, issueKey: 'offline-init' });
    getVexor().send('offline_setup', { i: { fail: 1 } });
  }
}

/** Switches offline mode on for this page. Where that fails, the calendar goes on online. */
export function startOffline(login: string, apolloClient: GraphqlClient): void {
  isOn = FOUNDATION_HANDLE_MUTATIONS_OFFLINE;
  const whenLoaded = loadLayer(login, apolloClient).then(() => apolloClient.link);
  const loadingLink = new LoadingLink({
    whenLoaded,
    isServerInReach: () => networkStatus.isOnline(),
    isAnyUnsent: unsentFlag.get,
    onServerAnswer: (operation, answer) => {
      started.promise.then(({ localCopy }) => localCopy.noteShown(operation, answer), noop);
    },
  });
  apolloClient.setLink(ApolloLink.from([loadingLink, apolloClient.link]));
}
