import { setupOutsideClients } from '@/client/auth';
import { setupMessengerSignOn } from '@/client/graphql';
import { registerDevtools } from '@/config/devtools';
import { ZuntalBridgeService } from '@/storage/bridge';
import { REQUEST_SUCCESS, zuntalBridgeEvents } from './zuntal-bridge-events';

/** Hands the messenger's bridge to the code that signs users in. Nothing is said to the messenger yet. */
export function connectMessenger(): void {
  const service = ZuntalBridgeService.get();
  setupOutsideClients({ braldenSuperappBridge: service.braldenSuperappBridge });
  setupMessengerSignOn({
    redirectWithFreshSsoToken: async () => (await import('./sso-refresh')).redirectWithFreshSsoToken(),
    reportRequestSuccess: () => zuntalBridgeEvents.dispatchEvent(new Event(REQUEST_SUCCESS)),
  });
  registerDevtools({
    zuntalBridge: () => service.bridge,
    toggleZuntalGetSilentTokenError: (value: boolean | number) => {
      service.simulatedTokenError = value;
    },
  });
}
