import { superappConfig } from '@/config';
import { NETWORK_STATUS_PROVIDER, XHR_NETWORK_STATUS_DISABLED } from '@/config/constants';
import { noop } from '@/foundation/functions';
import type { Unsubscribe } from '@/foundation/state';
import { BRIDGE_IN_EVENTS, MailCoreBridge } from '@/storage/bridge';
import { NetworkState } from '@/storage/db';
import { BridgeNetworkStatusChecker, type NetworkBridge } from './bridge-network-status-checker';
import { XhrNetworkStatusChecker } from './xhr-network-status-checker';

/** Where the real state of the network comes from. */
export interface NetworkProvider {
  readonly networkStatus: NetworkState;
  start: () => void;
  /** Only a provider that probes learns from the requests of others. */
  reportNetworkError?: () => void;
  reportNetworkOk?: () => void;
  onDoubt?: (listener: () => void) => Unsubscribe;
}

/** How long the native app's word stands where nobody else finds out. */
const APP_TRUST_MS = 5000;

export function createNetworkProvider(messengerBridge?: NetworkBridge): NetworkProvider {
  const provider = chooseNetworkProvider(messengerBridge);
  if (!superappConfig.SUPERAPP_NETWORK_ENABLED) believeApp(provider);
  return provider;
}

/**
 * The native app has started the page without a network. It may never say that there is one again, and what it sends
 * says only that there may be: whoever finds out is believed instead.
 */
function believeApp({ networkStatus, reportNetworkOk }: NetworkProvider): void {
  networkStatus.setForcedState('offline');
  // The server is asked anyway.
  if (reportNetworkOk && !XHR_NETWORK_STATUS_DISABLED) return;
  const askProvider = () => networkStatus.setForcedState(null);
  const timer = setTimeout(askProvider, APP_TRUST_MS);
  const ignoreApp = MailCoreBridge.get().subscribe(BRIDGE_IN_EVENTS.Poll, askProvider);
  const ignoreReturn = networkStatus.on((isOnline) => {
    if (!isOnline) return;
    clearTimeout(timer);
    ignoreApp();
    ignoreReturn();
  });
}

function chooseNetworkProvider(messengerBridge?: NetworkBridge): NetworkProvider {
  if (NETWORK_STATUS_PROVIDER === 'xhr') return new XhrNetworkStatusChecker();
  if (NETWORK_STATUS_PROVIDER === 'zuntal-bridge' && messengerBridge)
    return new BridgeNetworkStatusChecker(messengerBridge);
  return followBrowser();
}

/** Who knew better than the browser did so until its next word. */
function followBrowser(): NetworkProvider {
  const networkStatus = new NetworkState();
  const follow = () => networkStatus.forcedState && networkStatus.setForcedState(null);
  window.addEventListener('online', follow);
  window.addEventListener('offline', follow);
  return { networkStatus, start: noop };
}
