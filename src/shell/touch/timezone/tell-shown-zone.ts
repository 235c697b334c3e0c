import { networkStatus } from '@/client/network';
import { USE_USER_TIMEZONE_FOR_EVENT_DATES } from '@/config/constants';
import { isValidTimezone } from '@/foundation/dates';
import { noop } from '@/foundation/functions';
import { formatMessage } from '@/foundation/messages';
import { getTimezoneLabel } from '@/ui/state';
import { notifyStack } from '@/ui/toasts';
import { getDeviceOffset, noteKnownZone } from './device-offer';
import { messages } from './messages';
import { TIMEZONE_BY_OFFSET } from './timezone-by-offset';

interface ShownZone {
  timezone?: string | undefined;
  regionName?: string | undefined;
}

let told: { text: string; deviceOffset: number; toast: number } | undefined;

/** Empty where events go by the device's clock. */
function describeZone({ timezone, regionName }: ShownZone): string {
  if (!timezone || !isValidTimezone(timezone) || !USE_USER_TIMEZONE_FOR_EVENT_DATES) return '';
  const known = Object.values(TIMEZONE_BY_OFFSET).find((zone) => zone.timezone === timezone);
  const zone = getTimezoneLabel(timezone, regionName ?? known?.regionName ?? '').trim();
  return formatMessage(networkStatus.isOffline() ? messages.shownOffline : messages.shownZone, { zone });
}

/**
 * Whoever lands without a network, or fills in a form before they are asked, would take the hours of the calendar for those of
 * the place. Once for each place: the toast may have been closed. Without a zone it goes.
 */
export function tellShownZone(zone: ShownZone = {}): void {
  const deviceOffset = getDeviceOffset();
  const text = describeZone(zone);
  if (text && told?.text === text && told.deviceOffset === deviceOffset) return;
  notifyStack.removeNotify(told?.toast);
  told = undefined;
  if (!text) return;
  const toast = notifyStack.showCustom({
    text,
    closable: true,
    autohide: false,
    holdsNothing: true,
    onClose: () => void noteKnownZone(zone.timezone ?? '').catch(noop),
  });
  told = { text, deviceOffset, toast };
}
