import { INTERCEPT_DEEPLINK_ENABLED, USE_ZUNTAL_BRIDGE } from '@/config/constants';
import { ZuntalBridgeService } from '@/storage/bridge';
import { logFailure } from '@/telemetry/logger';

/** Says hello to the messenger, where one may host the page. Nothing waits for its answer. */
export function initMessengerBridge(): void {
  if (!USE_ZUNTAL_BRIDGE) return;
  void ZuntalBridgeService.get().init();
  if (!INTERCEPT_DEEPLINK_ENABLED) return;
  import('./deeplink-interceptor')
    .then(({ DeeplinkInterceptor }) => DeeplinkInterceptor.get().setup())
    .catch(logFailure('[initMessengerBridge] deeplinks not intercepted'));
}
