import { noop } from '@/foundation/functions';
import { hasKey } from '@/foundation/guards';
import { NetworkState } from '@/storage/db';
import { getInitialState } from './initial-state';

/** The messenger's bridge, as far as it tells about the network. */
export interface NetworkBridge {
  subscribe(event: string, callback: (payload: unknown) => void): Promise<{ unsubscribe: () => void }>;
}

export interface BridgeNetworkStatusCheckerInit {
  bridge: NetworkBridge;
  /** What the browser says when absent. */
  initialState?: boolean;
}

/** Takes the state of the network from the messenger that hosts the page. */
export class BridgeNetworkStatusChecker {
  readonly networkStatus: NetworkState;
  private readonly bridge: NetworkBridge;
  private unsubscribe: Promise<() => void> = Promise.resolve(noop);

  constructor({ bridge, initialState }: BridgeNetworkStatusCheckerInit) {
    this.bridge = bridge;
    this.networkStatus = new NetworkState({ forcedState: getInitialState(initialState) });
  }

  start(): void {
    this.unsubscribe = this.bridge
      .subscribe('NetworkStatus', (payload) => {
        const isOnline = hasKey(payload, 'status') && payload.status === 'HIGH_QUALITY';
        this.networkStatus.setForcedState(isOnline ? 'online' : 'offline');
      })
      .then(
        (subscription) => () => subscription.unsubscribe(),
        // A messenger that tells nothing leaves the state as it is.
        () => noop,
      );
  }

  async stop(): Promise<void> {
    (await this.unsubscribe)();
  }
}
