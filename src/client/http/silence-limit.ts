import { AxiosError, type AxiosInstance, type InternalAxiosRequestConfig } from 'axios';
import { noop } from '@/foundation/functions';
import { isHttpClientError } from '@/foundation/guards';
import { isAddressBookSearch } from './is-address-book-search';
import { isOperation } from './query-retry';

const SHORTEST_MS = 20_000;
const LONGEST_MS = 80_000;
const SILENCE = 'ERR_SILENCE';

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

function watchSilence(config: InternalAxiosRequestConfig, isRead: boolean) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let quietSince = 0;
  let giveUp: (reason: unknown) => void = noop;
  const wait = () => {
    clearTimeout(timer);
    quietSince = performance.now();
    const limitMs = isRead ? patienceMs : LONGEST_MS;
    timer = setTimeout(() => {
      // Once for all that waited together.
      if (isRead) patienceMs = Math.min(Math.max(patienceMs, 2 * limitMs), LONGEST_MS);
      giveUp(new AxiosError('Network Error', SILENCE, config, {}));
    }, limitMs);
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
      },
      unsubscribe: () => clearTimeout(timer),
      throwIfRequested: noop,
    },
  };
}
