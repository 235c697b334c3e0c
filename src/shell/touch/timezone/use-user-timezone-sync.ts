import { useEffect } from 'react';
import { initTimezone, onTimezoneChange, useCurrentUser } from '@/client/models';
import { onReconnect } from '@/client/network';
import { OPEN_IN_NEW_WEBVIEW_ENABLED } from '@/config/constants';
import { listen, noop } from '@/foundation/functions';
import { timezoneSettingsState } from '@/ui/state';

/**
 * The zone is changed in another web view: this one asks for it then, whenever it comes back to the screen, and when the
 * network does, which many a phone lacks right after landing. `onUnchanged` hears of an answer that brings nothing new.
 */
export function useUserTimezoneSync(onUnchanged: () => void): void {
  const { user, loaded, refetch } = useCurrentUser();
  const timezone = loaded ? user.timezone : undefined;

  useEffect(() => {
    // Its failures are reported by the store.
    if (OPEN_IN_NEW_WEBVIEW_ENABLED && timezone) initTimezone(timezone).catch(noop);
  }, [timezone]);

  useEffect(() => {
    // Nobody else changes the zone then, but the question about it may wait for the network.
    if (!OPEN_IN_NEW_WEBVIEW_ENABLED) return onReconnect(onUnchanged);
    const refresh = async () => {
      if (document.visibilityState !== 'visible') return;
      const { data } = await refetch();
      if (data.user?.timezone?.name === timezoneSettingsState.get().timezone) onUnchanged();
    };
    // Without an answer the zone stays as it is known; the client logs the failure.
    const handleChange = () => void refresh().catch(noop);
    const stops = [
      listen(document, 'visibilitychange', handleChange),
      onTimezoneChange(handleChange),
      onReconnect(handleChange),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, [refetch, onUnchanged]);
}
