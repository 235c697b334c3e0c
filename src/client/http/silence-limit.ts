import { AxiosError, type AxiosInstance, type InternalAxiosRequestConfig } from 'axios';
import { networkStatus } from '@/client/network';
import { noop } from '@/foundation/functions';
import { isHttpClientError } from '@/foundation/guards';
import type { Unsubscribe } from '@/foundation/state';
import { isAddressBookSearch } from './is-address-book-search';
import { isOperation } from './query-retry';

const SHORTEST_MS = 20_000;
const LONGEST_MS = 80_000;
const SILENCE = 'ERR_SILENCE';
const MISSING_NETWORK_MS = 4000;

/** Grows on a network that is slow but alive: what it needs that long for would otherwise never get through. */
let patienceMs = SHORTEST_MS;

/**
 * A connection can die without a word, such as at the change of the network, and whoever waits would wait for ever. What
 * only reads is given up, as for lack of a network, once nothing has arrived for some time; a long answer may take its
 * own. A change gets the longest time from the start: the server may be at work on it. Whoever has sent it treats it as
 * one whose answer was lost. Only a file may be on its way for longer than that.
 */
export function addSilenceLimit(client: AxiosInstance): void {
  client.interceptors.request.use((config) => {
    const { data, method, url } = config;
    if (data instanceof Blob || data instanceof FormData) return config;
    const isRead = method === 'get' || isOperation(data, 'query') || isAddressBookSearch(url);
    return Object.assign(config, watchSilence(config, isRead));
  });
}

/** Whether nobody has answered, though the browser took the network to be well. */
export function isSilence(failure: unknown): boolean {
  return isHttpClientError(failure) && failure.code === SILENCE;
}

/** A network that is missing already counts as one that goes. */
function onNetworkChange(listener: (isOnline: boolean) => void): Unsubscribe {
  let isListening = false;
  const unsubscribe = networkStatus.onReal((isOnline) => {
    if (isListening || !isOnline) listener(isOnline);
  });
  isListening = true;
  return unsubscribe;
}

function watchSilence(config: InternalAxiosRequestConfig, isRead: boolean) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let quietSince = 0;
  let giveUp: (reason: unknown) => void = noop;
  let ignoreNetwork = noop;
  const endIn = (limitMs: number, code: string, nextPatienceMs = SHORTEST_MS) => {
    clearTimeout(timer);
    timer = setTimeout(() => {
      // Once for all that waited together.
      if (isRead) patienceMs = Math.min(Math.max(patienceMs, nextPatienceMs), LONGEST_MS);
      giveUp(new AxiosError('Network Error', code, config, {}));
    }, limitMs);
  };
  const wait = () => {
    quietSince = performance.now();
    const limitMs = isRead ? patienceMs : LONGEST_MS;
    endIn(limitMs, SILENCE, 2 * limitMs);
  };
  /** The connection may not have outlived the change. But it may be the server that is slow. */
  const hurry = (isOnline: boolean) => {
    if (isOnline) endIn(patienceMs / 4, AxiosError.ERR_NETWORK, 2 * patienceMs);
    else endIn(MISSING_NETWORK_MS, AxiosError.ERR_NETWORK);
  };
  return {
    onDownloadProgress() {
      const neededMs = 3 * (performance.now() - quietSince);
      if (isRead) patienceMs = Math.min(Math.max(neededMs, SHORTEST_MS), LONGEST_MS);
      wait();
    },
    // The HTTP client subscribes for as long as the request runs.
    cancelToken: {
      subscribe(listener: typeof giveUp) {
        giveUp = listener;
        wait();
        // The server knows a repeated operation by its id.
        if (isRead || isOperation(config.data, 'mutation')) ignoreNetwork = onNetworkChange(hurry);
      },
      unsubscribe: () => {
        clearTimeout(timer);
        ignoreNetwork();
      },
      throwIfRequested: noop,
    },
  };
}
