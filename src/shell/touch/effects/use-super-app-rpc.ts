import { useEffect, useRef } from 'react';
import { getOAuthApiService } from '@/client/auth';
import { useLatestCallback } from '@/foundation/state/react';
import { BRIDGE_IN_EVENTS } from '@/storage/bridge';
import { useBridgeSubscription } from '@/storage/bridge/react';
import { AppLogger } from '@/telemetry/logger';

const TAG = '[useSuperAppRPC#useBridgeSubscription callback]';

/** In the native app the helper flags are asked for as soon as there is a token to ask with. */
export function useSuperAppRPC(): void {
  /** Under way, or done. */
  const isTaken = useRef(false);
  const initFlags = useLatestCallback(() => {
    const logger = AppLogger.get();
    logger.info(`${TAG} try to init mail flags`);
    if (isTaken.current) return;
    isTaken.current = true;
    import('./init-flags-over-rpc')
      .then(({ initFlagsOverRpc }) => initFlagsOverRpc())
      .then(() => logger.info(`${TAG} mailapi flags initialized`))
      .catch((error: unknown) => {
        isTaken.current = false;
        logger.warn(`${TAG} mailapi flags not initialized`, { error });
      });
  });

  useBridgeSubscription(BRIDGE_IN_EVENTS.SetOauthToken, initFlags);
  useEffect(() => {
    // The start asks for the token, which may well be here before the first screen.
    if (getOAuthApiService().accessToken) initFlags();
  }, [initFlags]);
}
