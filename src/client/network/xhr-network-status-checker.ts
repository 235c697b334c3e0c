import {
  XHR_NETWORK_STATUS_CHECK_INTERVAL,
  XHR_NETWORK_STATUS_DEBOUNCE_DELAY,
  XHR_NETWORK_STATUS_DISABLED,
  XHR_NETWORK_STATUS_METHOD,
  XHR_NETWORK_STATUS_REQ_TIMEOUT,
  XHR_NETWORK_STATUS_URL,
  XHR_NETWORK_STATUS_VISIBILITY_DISABLED,
} from '@/config/constants';
import { withTimeout } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { createSubject, type Unsubscribe } from '@/foundation/state';
import { BRIDGE_IN_EVENTS, MailCoreBridge } from '@/storage/bridge';
import { NetworkState } from '@/storage/db';

/** While nobody gets through. A question without a network costs a phone next to nothing. */
const DOUBT_CHECK_MS = 4000;
/** No page is ever so busy. */
const LATE_MS = 2000;

/**
 * Asks the server whether it can be reached, and learns from the requests of others, for web views whose own online flag
 * cannot be trusted. Bad news has to stand for a while; good news holds at once, whoever brings it.
 */
export class XhrNetworkStatusChecker {
  readonly networkStatus = new NetworkState({
    eventSource: { on: noop },
    stateSource: { onLine: true },
    forcedState: navigator.onLine ? 'online' : 'offline',
  });
  /** There since the first question or request that nobody has answered. */
  private nextCheck: ReturnType<typeof setTimeout> | undefined;
  private badNews: ReturnType<typeof setTimeout> | undefined;
  private isInDoubt = false;
  /** The last question has had no answer, nor has anybody since. */
  private isUnanswered = false;
  private readonly doubts = createSubject<void>();

  start(): void {
    const check = () => void this.checkNetwork();
    check();
    setInterval(check, XHR_NETWORK_STATUS_CHECK_INTERVAL);
    if (!XHR_NETWORK_STATUS_VISIBILITY_DISABLED)
      document.addEventListener('visibilitychange', () => document.hidden || check());
    window.addEventListener('online', () => {
      this.isInDoubt = true;
      this.reportNetworkOk();
      check();
    });
    const lookAgain = () => {
      if (this.nextCheck || !this.networkStatus.isOnline()) check();
    };
    MailCoreBridge.get().subscribe(BRIDGE_IN_EVENTS.Poll, lookAgain);
    // People know when they are back under the open sky, and tap on whatever has failed.
    document.addEventListener('click', lookAgain, true);
  }

  onDoubt(listener: () => void): Unsubscribe {
    return this.doubts.subscribe(listener);
  }

  reportNetworkOk(): void {
    this.isUnanswered = false;
    clearTimeout(this.nextCheck);
    clearTimeout(this.badNews);
    this.nextCheck = undefined;
    this.badNews = undefined;
    // Also those hear of it who took the network for well: something of theirs may have been lost meanwhile.
    if (this.isInDoubt || !this.networkStatus.isOnline()) this.networkStatus.setForcedState('online');
    this.isInDoubt = false;
  }

  reportNetworkError(): void {
    this.expectOffline();
    if (this.isUnanswered) this.doubts.dispatch();
    // It may have been that request alone.
    if (!this.nextCheck) void this.checkNetwork();
  }

  private async checkNetwork(): Promise<void> {
    if (XHR_NETWORK_STATUS_DISABLED) return;
    this.nextCheck ??= setTimeout(() => {
      this.nextCheck = undefined;
      this.isInDoubt = true;
      if (!document.hidden) void this.checkNetwork();
    }, DOUBT_CHECK_MS);
    const controller = new AbortController();
    const { signal } = controller;
    // An answer out of the browser's cache says nothing about the network.
    const options: RequestInit = { method: XHR_NETWORK_STATUS_METHOD, cache: 'no-store', signal };
    try {
      await withTimeout(() => fetch(XHR_NETWORK_STATUS_URL, options), XHR_NETWORK_STATUS_REQ_TIMEOUT);
      // Any answer, whatever its status, has come over a network.
      this.reportNetworkOk();
    } catch {
      this.expectOffline();
      this.isUnanswered = true;
      this.doubts.dispatch();
    } finally {
      // A browser has few connections to a server: questions without an answer would leave none for the calendar.
      controller.abort();
    }
  }

  /** The wait runs from the first bad news: restarted by each, it would never end while requests keep failing. */
  private expectOffline(): void {
    if (!this.networkStatus.isOnline()) return;
    const dueAt = Date.now() + XHR_NETWORK_STATUS_DEBOUNCE_DELAY;
    this.badNews ??= setTimeout(() => {
      this.badNews = undefined;
      // The phone has slept meanwhile, and the network may be another one.
      if (Date.now() - dueAt > LATE_MS) void this.checkNetwork();
      else this.networkStatus.setForcedState('offline');
    }, XHR_NETWORK_STATUS_DEBOUNCE_DELAY);
  }
}
