import {
  XHR_NETWORK_STATUS_CHECK_INTERVAL,
  XHR_NETWORK_STATUS_DEBOUNCE_DELAY,
  XHR_NETWORK_STATUS_DISABLED,
  XHR_NETWORK_STATUS_METHOD,
  XHR_NETWORK_STATUS_REQ_TIMEOUT,
  XHR_NETWORK_STATUS_URL,
  XHR_NETWORK_STATUS_VISIBILITY_DISABLED,
} from '@/config/constants';
import { BRIDGE_IN_EVENTS, MailCoreBridge } from '@/storage/bridge';
import { XhrNetworkStatusChecker } from '@/storage/services';

/** While nobody gets through. A question without a network costs a phone next to nothing. */
const DOUBT_CHECK_MS = 4000;

/**
 * Asks the server whether it can be reached, and learns from the requests of others. Bad news has to stand for a while;
 * good news holds at once, whoever brings it.
 */
export class NetworkProbe {
  private readonly checker = new XhrNetworkStatusChecker({
    xhr: {
      checkInterval: XHR_NETWORK_STATUS_CHECK_INTERVAL,
      requestTimeout: XHR_NETWORK_STATUS_REQ_TIMEOUT,
      debounceDelay: XHR_NETWORK_STATUS_DEBOUNCE_DELAY,
      checkOnVisibilityChange: !XHR_NETWORK_STATUS_VISIBILITY_DISABLED,
      disabled: XHR_NETWORK_STATUS_DISABLED,
    },
    request: (signal) => this.ask(signal),
  });
  readonly networkStatus = this.checker.networkStatus;
  /** There since the first question or request that nobody has answered. */
  private nextCheck: ReturnType<typeof setTimeout> | undefined;
  private isInDoubt = false;

  start(): void {
    this.checker.start();
    window.addEventListener('online', () => {
      this.isInDoubt = true;
      this.reportNetworkOk();
      this.check();
    });
    const lookAgain = () => {
      if (this.nextCheck || !this.networkStatus.isOnline()) this.check();
    };
    MailCoreBridge.get().subscribe(BRIDGE_IN_EVENTS.Poll, lookAgain);
    // People know when they are back under the open sky, and tap on whatever has failed.
    document.addEventListener('click', lookAgain, true);
  }

  reportNetworkOk(): void {
    clearTimeout(this.nextCheck);
    this.nextCheck = undefined;
    // Also those hear of it who took the network for well: something of theirs may have been lost meanwhile.
    if (this.isInDoubt || !this.networkStatus.isOnline()) this.networkStatus.setForcedState('online');
    this.isInDoubt = false;
    this.checker.reportNetworkOk();
  }

  reportNetworkError(): void {
    this.checker.reportNetworkError();
    // It may have been that request alone.
    if (!this.nextCheck) this.check();
  }

  private check(): void {
    void this.checker.checkNetwork();
  }

  /** Any answer, whatever its status, has come over a network. */
  private async ask(signal: AbortSignal): Promise<boolean> {
    this.nextCheck ??= setTimeout(() => {
      this.nextCheck = undefined;
      this.isInDoubt = true;
      if (!document.hidden) this.check();
    }, DOUBT_CHECK_MS);
    // An answer out of the browser's cache says nothing about the network.
    await fetch(XHR_NETWORK_STATUS_URL, { method: XHR_NETWORK_STATUS_METHOD, cache: 'no-store', signal });
    this.reportNetworkOk();
    return true;
  }
}
