import { useNavigate } from 'react-router';
import { getAppSource, isWebviewLike } from '@/config';
import { OPEN_IN_NEW_WEBVIEW_ENABLED } from '@/config/constants';
import { useLatestCallback } from '@/foundation/state/react';
import { type CreatePrefill, getSearchParams, locationService, routes } from '@/navigation';
import { MailCoreBridge } from '@/storage/bridge';
import { useHapticEvents } from '@/ui/native';

/** Opens the form for a new event: in a pop-up web view where the app has them, else in this page. */
export function useOpenCreateEventForm({
  openInCurrentWebview = !OPEN_IN_NEW_WEBVIEW_ENABLED,
  /** There, "back" leads past the page that is open now. */
  replace = false,
} = {}): (prefill?: CreatePrefill, state?: object) => void {
  const navigate = useNavigate();
  const { actions, sendHapticEvent } = useHapticEvents();

  /** What no address can hold goes along as the state, in this web view alone. */
  return useLatestCallback((prefill?: CreatePrefill, state?: object) => {
    const source = getAppSource();
    const location = routes.create.getLocation({ source, theme: getSearchParams().theme, ...prefill });
    sendHapticEvent(actions.gridCreateEvent);
    if (isWebviewLike(source) && !openInCurrentWebview)
      MailCoreBridge.get().openPopup(locationService.origin + location);
    else void navigate(location, { replace, state });
  });
}
