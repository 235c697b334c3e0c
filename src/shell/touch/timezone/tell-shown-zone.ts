import { networkStatus } from '@/client/network';
import { USE_USER_TIMEZONE_FOR_EVENT_DATES } from '@/config/constants';
import { isValidTimezone } from '@/foundation/dates';
import { formatMessage } from '@/foundation/messages';
import { getTimezoneLabel } from '@/ui/state';
import { notifyStack } from '@/ui/toasts';
import { getDeviceOffset } from './device-offer';
import { messages } from './messages';
import { TIMEZONE_BY_OFFSET } from './timezone-by-offset';

interface ShownZone {
  timezone?: string | undefined;
  regionName?: string | undefined;
}

let told: { timezone: string; deviceOffset: number; toast: number } | undefined;

/**
 * Whoever lands without a network, or fills in a form before they are asked, would take the hours of the calendar for those of
 * the place. Once for each place: the toast may have been closed. Without a zone it goes.
 */
export function tellShownZone({ timezone, regionName }: ShownZone = {}): void {
  const deviceOffset = getDeviceOffset();
  if (timezone && told?.deviceOffset === deviceOffset) return;
  notifyStack.removeNotify(told?.toast);
  told = undefined;
  // Otherwise events go by the device's clock.
  if (!timezone || !isValidTimezone(timezone) || !USE_USER_TIMEZONE_FOR_EVENT_DATES) return;
  const known = Object.values(TIMEZONE_BY_OFFSET).find((zone) => zone.timezone === timezone);
  const zone = getTimezoneLabel(timezone, regionName ?? known?.regionName ?? '').trim();
  const toast = notifyStack.showCustom({
    text: formatMessage(networkStatus.isOffline() ? messages.shownOffline : messages.shownZone, { zone }),
    closable: true,
    autohide: false,
    holdsNothing: true,
  });
  told = { timezone, deviceOffset, toast };
}

/** For when nothing new is to be told. */
export function dropOutdatedZone(timezone: string): void {
  if (told && told.timezone !== timezone) tellShownZone();
}
