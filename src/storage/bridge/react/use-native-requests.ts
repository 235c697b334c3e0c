import { useEffect } from 'react';
import { useLatestRef } from '@/foundation/state/react';
import { AppLogger } from '@/telemetry/logger';
import { BRIDGE_IN_EVENTS } from '../bridge-events';
import { MailCoreBridge } from '../mail-core-bridge';
import type { RequestHandlers } from '../native-requests';

/** Answers what the native side asks of the whole page, also what it has asked before there was a screen. */
export function useNativeRequests(handlers: RequestHandlers): void {
  const latest = useLatestRef(handlers);
  useEffect(() => {
    const types = Object.values(BRIDGE_IN_EVENTS).filter((type) => type in latest.current);
    for (const type of types) AppLogger.get().info('[useBridgeSubscription] subscribed', { type });
    return MailCoreBridge.get().handleRequests(
      Object.fromEntries(types.map((type) => [type, (payload) => latest.current[type]?.(payload)])),
    );
  }, [latest]);
}
