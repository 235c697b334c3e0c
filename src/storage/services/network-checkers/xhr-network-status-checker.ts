import { withTimeout } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { isDocumentContext } from '@/foundation/page';
import { NetworkState } from '@/storage/db';
import { getInitialState } from './initial-state';

/** Times are in milliseconds. */
export interface XhrNetworkConfig {
  checkInterval: number;
  /** Also probes each time the page becomes visible. */
  checkOnVisibilityChange: boolean;
  checkUrl: string;
  /** How long a changed result must stand before the state follows. */
  debounceDelay: number;
  /** No probes are sent; reports of others still count. */
  disabled: boolean;
  /** A probe that takes longer counts as offline. */
  requestTimeout: number;
  xhrOptions: { method?: string; headers?: Record<string, string>; withCredentials?: boolean };
}

const DEFAULT_XHR_CONFIG: Readonly<XhrNetworkConfig> = {
  checkInterval: 60_000,
  checkOnVisibilityChange: true,
  checkUrl: '',
  debounceDelay: 10_000,
  disabled: false,
  requestTimeout: 2000,
  xhrOptions: {},
};

/** No page is ever so busy. */
const LATE_MS = 2000;

export interface XhrNetworkStatusCheckerInit {
  xhr?: Partial<XhrNetworkConfig>;
  /** Takes the place of the probe; true means online. The signal ends what takes too long. */
  request?: (signal: AbortSignal) => Promise<boolean>;
  /** What the browser says when absent. */
  initialState?: boolean;
}

/** Asks an address again and again, for web views whose own online flag cannot be trusted. */
export class XhrNetworkStatusChecker {
  readonly networkStatus: NetworkState;
  private readonly config: XhrNetworkConfig;
  private readonly request: (signal: AbortSignal) => Promise<boolean>;
  private interval: ReturnType<typeof setInterval> | undefined;
  private debounce: ReturnType<typeof setTimeout> | undefined;
  private stopWatchingPage = noop;

  constructor({ xhr, request, initialState }: XhrNetworkStatusCheckerInit = {}) {
    this.config = { ...DEFAULT_XHR_CONFIG, ...xhr };
    this.request = request ?? ((signal) => this.probe(signal));
    this.networkStatus = new NetworkState({
      eventSource: { on: noop },
      stateSource: { onLine: true },
      forcedState: getInitialState(initialState),
    });
  }

  start(): void {
    this.stop();
    const check = () => void this.checkNetwork();
    check();
    this.interval = setInterval(check, this.config.checkInterval);
    if (!isDocumentContext() || !this.config.checkOnVisibilityChange) return;
    const checkWhenVisible = () => {
      if (document.visibilityState === 'visible') check();
    };
    document.addEventListener('visibilitychange', checkWhenVisible);
    this.stopWatchingPage = () => document.removeEventListener('visibilitychange', checkWhenVisible);
  }

  stop(): void {
    clearInterval(this.interval);
    this.dropPendingChange();
    this.stopWatchingPage();
  }

  reportNetworkError(): void {
    this.reportStatus(false);
  }

  reportNetworkOk(): void {
    this.reportStatus(true);
  }

  /** Somebody else's request tells as much as a probe. */
  reportStatus(isOnline: boolean): void {
    this.handleNetworkResult(isOnline);
  }

  async checkNetwork(): Promise<void> {
    if (!this.config.disabled) this.handleNetworkResult(await this.sendRequest());
  }

  private async sendRequest(): Promise<boolean> {
    const controller = new AbortController();
    try {
      return await withTimeout(() => this.request(controller.signal), this.config.requestTimeout);
    } catch {
      return false;
    } finally {
      // A browser has few connections to a server: probes without an answer would leave none for the calendar.
      controller.abort();
    }
  }

  /** Any answer, whatever its status, has come over a network. */
  private async probe(signal: AbortSignal): Promise<boolean> {
    const { checkUrl, xhrOptions } = this.config;
    const { method = 'HEAD', headers, withCredentials } = xhrOptions;
    await fetch(checkUrl, {
      method,
      headers,
      credentials: withCredentials ? 'include' : 'same-origin',
      // An answer out of the browser's cache says nothing about the network.
      cache: 'no-store',
      signal,
    });
    return true;
  }

  private handleNetworkResult(isOnline: boolean): void {
    if (isOnline === this.networkStatus.isOnline()) {
      this.dropPendingChange();
      return;
    }
    // The wait runs from the first result that differs: restarted by each one, it would never end while requests
    // keep failing.
    const dueAt = Date.now() + this.config.debounceDelay;
    this.debounce ??= setTimeout(() => {
      this.debounce = undefined;
      // The phone has slept meanwhile, and the network may be another one.
      if (Date.now() - dueAt > LATE_MS) void this.checkNetwork();
      else this.networkStatus.setForcedState(isOnline ? 'online' : 'offline');
    }, this.config.debounceDelay);
  }

  private dropPendingChange(): void {
    clearTimeout(this.debounce);
    this.debounce = undefined;
  }
}
