import { useEffect } from 'react';
import { initTimezone, useCurrentUser } from '@/client/models';
import { OPEN_IN_NEW_WEBVIEW_ENABLED } from '@/config/constants';
import { noop } from '@/foundation/functions';

/** The zone is changed in another web view: this one asks for it whenever it comes back to the screen. */
export function useUserTimezoneSync(): void {
  const { user, loaded, refetch } = useCurrentUser();
  const timezone = loaded ? user.timezone : undefined;

  useEffect(() => {
    // Its failures are reported by the store.
    if (OPEN_IN_NEW_WEBVIEW_ENABLED && timezone) initTimezone(timezone).catch(noop);
  }, [timezone]);

  useEffect(() => {
    if (!OPEN_IN_NEW_WEBVIEW_ENABLED) return undefined;
    const refresh = () => {
      // Without an answer the zone stays as it is known; the client logs the failure.
      if (document.visibilityState === 'visible') refetch().catch(noop);
    };
    document.addEventListener('visibilitychange', refresh);
    return () => document.removeEventListener('visibilitychange', refresh);
  }, [refetch]);
}
