import { isDocumentContext } from '@/foundation/page';
import { createSubject, type Unsubscribe } from '@/foundation/state';

export type ForcedNetworkState = 'online' | 'offline' | null;

type NetworkListener = (isOnline: boolean) => void;

/** Fires "online" and "offline", or is listened to as a `NetworkState` is. */
type NetworkEventSource =
  Pick<EventTarget, 'addEventListener'> | { on: (listener: NetworkListener) => unknown };

export type NetworkStateSource = { readonly onLine: boolean } | { isOnline: () => boolean };

export interface NetworkStateInit {
  eventSource?: NetworkEventSource;
  stateSource?: NetworkStateSource;
  forcedState?: ForcedNetworkState;
}

/**
 * Whether there is a network. States can be chained: forcing the one that the views follow leaves the real
 * one as it is.
 */
export class NetworkState {
  private readonly listeners = createSubject<boolean>();
  private readonly stateSource: NetworkStateSource;
  private forced: ForcedNetworkState;
  private prevIsOnline: boolean;

  constructor({ eventSource = globalThis, stateSource, forcedState = null }: NetworkStateInit = {}) {
    // Node has no such object, and is always online.
    this.stateSource = stateSource ?? globalThis.navigator ?? { onLine: true };
    this.forced = forcedState;
    const notify = (): void => this.notifyListeners();
    if ('on' in eventSource) {
      eventSource.on(notify);
    } else {
      eventSource.addEventListener?.('online', notify);
      eventSource.addEventListener?.('offline', notify);
    }
    this.prevIsOnline = this.isOnline();
    if (!isDocumentContext()) return;
    // A page in the background may have missed the events.
    document.addEventListener('visibilitychange', () => {
      if (this.isOnline() !== this.prevIsOnline) this.notifyListeners();
    });
  }

  get forcedState(): ForcedNetworkState {
    return this.forced;
  }

  /** The listener hears the present state at once. */
  on(listener: NetworkListener): Unsubscribe {
    const unsubscribe = this.listeners.subscribe(listener);
    listener(this.isOnline());
    return unsubscribe;
  }

  isOnline(): boolean {
    if (this.forced) return this.forced === 'online';
    return 'onLine' in this.stateSource ? this.stateSource.onLine : this.stateSource.isOnline();
  }

  setForcedState(state: ForcedNetworkState): void {
    this.forced = state;
    this.notifyListeners();
  }

  notifyListeners(): void {
    this.prevIsOnline = this.isOnline();
    this.listeners.dispatch(this.prevIsOnline);
  }
}
