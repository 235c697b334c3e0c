import { noop } from '@/foundation/functions';
import { hasKey } from '@/foundation/guards';
import { NetworkState } from '@/storage/db';

/** The messenger's bridge, as far as it tells about the network. */
export interface NetworkBridge {
  subscribe(event: string, callback: (payload: unknown) => void): Promise<{ unsubscribe: () => void }>;
}

/** Takes the state of the network from the messenger that hosts the page. */
export class BridgeNetworkStatusChecker {
  readonly networkStatus = new NetworkState({ forcedState: 'online' });

  constructor(private readonly bridge: NetworkBridge) {}

  start(): void {
    this.bridge
      .subscribe('NetworkStatus', (payload) => {
        const isOnline = hasKey(payload, 'status') && payload.status === 'HIGH_QUALITY';
        this.networkStatus.setForcedState(isOnline ? 'online' : 'offline');
      })
      // A messenger that tells nothing leaves the state as it is.
      .catch(noop);
  }
}
