import { superappConfig } from '@/config';
import {
  NETWORK_STATUS_PROVIDER,
  XHR_NETWORK_STATUS_CHECK_INTERVAL,
  XHR_NETWORK_STATUS_DEBOUNCE_DELAY,
  XHR_NETWORK_STATUS_DISABLED,
  XHR_NETWORK_STATUS_METHOD,
  XHR_NETWORK_STATUS_REQ_TIMEOUT,
  XHR_NETWORK_STATUS_URL,
  XHR_NETWORK_STATUS_VISIBILITY_DISABLED,
} from '@/config/constants';
import { noop } from '@/foundation/functions';
import { BRIDGE_IN_EVENTS, MailCoreBridge } from '@/storage/bridge';
import { NetworkState } from '@/storage/db';
import { BridgeNetworkStatusChecker, type NetworkBridge, XhrNetworkStatusChecker } from '@/storage/services';

/** Where the real state of the network comes from. */
export interface NetworkProvider {
  readonly networkStatus: NetworkState;
  start: () => void;
  /** Only a provider that probes learns from the requests of others. */
  reportNetworkError?: () => void;
  reportNetworkOk?: () => void;
}

/** How long the native app's word stands against the browser's. */
const APP_TRUST_MS = 5000;

export function createNetworkProvider(messengerBridge?: NetworkBridge): NetworkProvider {
  const provider = chooseNetworkProvider(messengerBridge);
  if (!superappConfig.SUPERAPP_NETWORK_ENABLED) believeApp(provider);
  return provider;
}

/**
 * The native app has started the page without a network. It may never say that there is one again, so whoever notices
 * that first is believed: the app, the browser, or a request.
 */
function believeApp({ networkStatus, reportNetworkOk }: NetworkProvider): void {
  const { forcedState } = networkStatus;
  networkStatus.setForcedState('offline');
  const findsOutItself = reportNetworkOk !== undefined && !XHR_NETWORK_STATUS_DISABLED;
  const timer = findsOutItself ? undefined : setTimeout(() => stopBelieving(), APP_TRUST_MS);
  const unsubscribe = MailCoreBridge.get().subscribe(BRIDGE_IN_EVENTS.Poll, () => stopBelieving());
  const stopBelieving = () => {
    clearTimeout(timer);
    unsubscribe();
    window.removeEventListener('online', stopBelieving);
    networkStatus.setForcedState(forcedState);
  };
  window.addEventListener('online', stopBelieving);
}

function chooseNetworkProvider(messengerBridge?: NetworkBridge): NetworkProvider {
  if (NETWORK_STATUS_PROVIDER === 'xhr') {
    return new XhrNetworkStatusChecker({
      xhr: {
        checkUrl: XHR_NETWORK_STATUS_URL,
        xhrOptions: { method: XHR_NETWORK_STATUS_METHOD },
        checkInterval: XHR_NETWORK_STATUS_CHECK_INTERVAL,
        requestTimeout: XHR_NETWORK_STATUS_REQ_TIMEOUT,
        debounceDelay: XHR_NETWORK_STATUS_DEBOUNCE_DELAY,
        checkOnVisibilityChange: !XHR_NETWORK_STATUS_VISIBILITY_DISABLED,
        disabled: XHR_NETWORK_STATUS_DISABLED,
      },
    });
  }
  if (NETWORK_STATUS_PROVIDER === 'zuntal-bridge' && messengerBridge) {
    return new BridgeNetworkStatusChecker({ bridge: messengerBridge, initialState: true });
  }
  return { networkStatus: new NetworkState(), start: noop };
}
