import axios, { AxiosError, type InternalAxiosRequestConfig } from 'axios';
import { vi } from 'vitest';
import type { VexorParams } from '@/foundation/page';
import { createTestNetwork, type TestNetwork } from '@/foundation/request/testing/test-network';

export interface ClientPage {
  network: TestNetwork;
  /** Names and parameters, in order. */
  statistics: [name: string, params?: VexorParams][];
  /** Answers the page's questions for a token; nothing at first. */
  onTokenAsked: (answer: (type: string, payload?: unknown) => void) => void;
}

const ownAdapter = axios.defaults.adapter;

/** What the client's services meet in a page: a network, a radar and a native side. Undo it with `closePage`. */
export function openPage(): ClientPage {
  const page: ClientPage = { network: createTestNetwork(), statistics: [], onTokenAsked: () => undefined };
  axios.defaults.adapter = page.network.adapter;
  const send = (name: string | string[], params?: VexorParams) =>
    page.statistics.push(params ? [String(name), params] : [String(name)]);
  vi.stubGlobal('vexor', { send, sendImmediately: send, setConfig: () => undefined });
  vi.stubGlobal('CalendarJsBridge', {
    onAppLoaded: () => undefined,
    RefreshOauthToken: () =>
      page.onTokenAsked((type, payload) => globalThis.ExternalRouter?.[type]?.(payload as never)),
  });
  // The bridge writes down what it hears.
  vi.spyOn(console, 'info').mockImplementation(() => undefined);
  return page;
}

export function closePage(): void {
  axios.defaults.adapter = ownAdapter;
  vi.useRealTimers();
  vi.unstubAllGlobals();
}

/** What the HTTP client makes of a request that nobody answered. */
export function loseAnswer(config: InternalAxiosRequestConfig): never {
  throw new AxiosError('Network Error', AxiosError.ERR_NETWORK, config, {});
}
