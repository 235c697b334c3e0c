/*
 * Decides what becomes of a link handed to the calendar, as pairs of a test on the URL and an
 * action. One handler opens the settings on a tab; the other drops the link, follows it inside the
 * calendar or gives it to `openLink`. Since the second matches everything, it has to be tried
 * last.
 */
import { SETTINGS_ENABLED } from '@/config/constants';
import { locationService, NavigationService } from '@/navigation';
import { BraldenSuperappAction, braldenSuperappBridge } from '@/storage/bridge';
import { AppLogger, logFailure } from '@/telemetry/logger';
import { openLink } from '@/ui/links';
import { setSettingsActiveTab } from '@/ui/state';
import { selectAppearance } from '@/ui/theme';

export interface DeeplinkHandler {
  match: (url: URL) => boolean;
  handle: (url: URL) => void;
}

const tellFailure = logFailure('[DeeplinkInterceptor] failed to open deeplink');

function bringCalendarToFront(): void {
  braldenSuperappBridge.send(BraldenSuperappAction.OpenMiniapp, {}).catch(tellFailure);
}

export const SettingsDeeplinkHandler: DeeplinkHandler = {
  // A link with both `settings` and `action` is left to the next handler.
  match: ({ searchParams }) =>
    SETTINGS_ENABLED && searchParams.has('settings') && !searchParams.has('action'),
  handle: ({ searchParams }) => {
    const settings = { activeTab: searchParams.get('settings') ?? '', theme: selectAppearance() };
    NavigationService.get().steer(() => void setSettingsActiveTab(settings).catch(tellFailure));
    bringCalendarToFront();
  },
};

/** Anybody can send the user a link: only the calendar's own may take the place of the calendar. */
export const DefaultDeeplinkHandler: DeeplinkHandler = {
  match: () => true,
  handle: ({ protocol, origin, href }) => {
    // The scheme is checked before the origin: `javascript:` and the like end here, and the log
    // gets the protocol without the address.
    if (protocol !== 'http:' && protocol !== 'https:') {
      AppLogger.get().warn('[DeeplinkInterceptor] deeplink dropped', { protocol });
    } else if (origin === locationService.origin) {
      bringCalendarToFront();
      NavigationService.get().steer(() => {
        locationService.href = href;
      });
    } else {
      openLink(href);
    }
  },
};
