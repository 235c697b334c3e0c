import { noop } from '@/foundation/functions';
import type { Unsubscribe } from '@/foundation/state';
import { type ForcedNetworkState, NetworkState } from '@/storage/db';
import type { NetworkBridge } from './bridge-network-status-checker';
import { createNetworkProvider, type NetworkProvider } from './network-provider';

type NetworkListener = (isOnline: boolean) => void;

/** What start-up hands in: these belong to folders that load later. */
export interface NetworkStatusSettings {
  /** Gets the service as soon as it runs, and may force its real status. */
  setupForcedOffline?: (networkStatus: NetworkStatus) => void;
  /** The messenger's bridge, where the messenger hosts the page. */
  messengerBridge?: NetworkBridge;
}

interface NetworkLogger {
  scope(name: string): { info: (msg: string, detail: { isOnline: boolean }) => void };
}

interface RunningStatus {
  provider: NetworkProvider;
  real: NetworkState;
  view: NetworkState;
}

/**
 * Whether the network can be reached. The real status follows what the provider finds out; the view status is what
 * people see and most features ask, and may be held offline while the real one is back already.
 */
export class NetworkStatus {
  private running: RunningStatus | undefined;

  /** Start-up calls this before anything asks; without it the first question starts the service. */
  start(settings?: NetworkStatusSettings): void {
    this.getRunning(settings);
  }

  get realStatus(): NetworkState {
    return this.getRunning().real;
  }

  get viewStatus(): NetworkState {
    return this.getRunning().view;
  }

  isOnline(): boolean {
    return this.viewStatus.isOnline();
  }

  isOffline(): boolean {
    return !this.isOnline();
  }

  isRealOnline(): boolean {
    return this.realStatus.isOnline();
  }

  isRealOffline(): boolean {
    return !this.isRealOnline();
  }

  /** The listener hears the present view status at once. */
  on(listener: NetworkListener): Unsubscribe {
    return this.viewStatus.on(listener);
  }

  onReal(listener: NetworkListener): Unsubscribe {
    return this.realStatus.on(listener);
  }

  /**
   * Calls whenever a request fails and nobody else gets an answer either. The statuses follow only when that has lasted, and
   * who can do without the network need not wait for them.
   */
  onDoubt(listener: () => void): Unsubscribe {
    return this.getRunning().provider.onDoubt?.(listener) ?? noop;
  }

  forceViewStatus(state: Exclude<ForcedNetworkState, null>): void {
    this.viewStatus.setForcedState(state);
  }

  resetForcedViewStatus(): void {
    this.viewStatus.setForcedState(null);
  }

  /** A request has just failed for lack of a network. */
  reportNetworkError(): void {
    this.getRunning().provider.reportNetworkError?.();
  }

  /** An answer has just arrived. */
  reportNetworkOk(): void {
    this.getRunning().provider.reportNetworkOk?.();
  }

  addNetworkChangedHooks(logger: NetworkLogger): void {
    const log = logger.scope('network');
    this.on((isOnline) => {
      log.info('[NetworkStatus] [change:view] View network status changed', { isOnline });
    });
    this.onReal((isOnline) => {
      log.info('[NetworkStatus] [change:real] Real network status changed', { isOnline });
    });
  }

  private getRunning({ setupForcedOffline, messengerBridge }: NetworkStatusSettings = {}): RunningStatus {
    if (this.running) return this.running;
    const provider = createNetworkProvider(messengerBridge);
    const real = createFollower(provider.networkStatus);
    const running = { provider, real, view: createFollower(real) };
    this.running = running;
    provider.start();
    setupForcedOffline?.(this);
    return running;
  }
}

/** Tells what the other one tells, unless it is forced. */
function createFollower(source: NetworkState): NetworkState {
  return new NetworkState({ eventSource: source, stateSource: source });
}

/** The page's one answer. */
export const networkStatus = new NetworkStatus();
