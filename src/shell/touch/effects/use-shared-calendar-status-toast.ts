import { useEffect } from 'react';
import { consumeSharedStatusParam } from '@/client/page';
import { AppLogger } from '@/telemetry/logger';

let isTold = false;

/** The server sends a user here who has followed the link to a shared calendar, and says how that went. */
export function useSharedCalendarStatusToast(): void {
  useEffect(() => {
    const status = consumeSharedStatusParam();
    // The router is drawn anew after a failure.
    if (isTold || !status) return;
    isTold = true;
    import('./tell-shared-status')
      .then(({ tellSharedStatus }) => tellSharedStatus(status))
      .catch((error: unknown) => AppLogger.get().warn('[useSharedCalendarStatusToast] not told', { error }));
  }, []);
}
