import { useEffect } from 'react';
import { useLatestRef } from '@/foundation/state/react';
import { AppLogger } from '@/telemetry/logger';
import type { BridgeInEvent } from '../bridge-events';
import { MailCoreBridge } from '../mail-core-bridge';

/** Hears one message of the native side while the screen is shown; a new callback does not subscribe anew. */
export function useBridgeSubscription(type: BridgeInEvent, callback: (payload: unknown) => void): void {
  const latest = useLatestRef(callback);
  useEffect(() => {
    AppLogger.get().info('[useBridgeSubscription] subscribed', { type });
    return MailCoreBridge.get().subscribe(type, (payload) => latest.current(payload));
  }, [type, latest]);
}
