import { logBookingStatusError, logSharedError } from '@/components/services';
import {
  CORP_DOMAIN,
  IS_POST_MESSAGE_FOR_CONF_ROOM_BOOKING_ENABLED,
  POST_MESSAGE_FOR_CONF_ROOM_TIMEOUT,
} from '@/config/constants';
import { isPlainObject } from '@/foundation/guards';
import { ZuntalBridgeService } from '@/storage/bridge';
import { openLink, openWindow } from '@/ui/links';
import { ACTION_TEXTS, INTRANET_ERROR_CATEGORY, isBookingAction } from './booking-actions';
import { refreshAfterBooking } from './refresh-after-booking';

let openedWindow: Window | null = null;
/** One for each button on the screen that opens the window. They all close the same form, so one call is enough. */
const formClosers = new Set<() => void>();

export function openBookingWindow(url: string): void {
  if (ZuntalBridgeService.get().exists) {
    openLink(url);
    return;
  }
  // Without an opener the page could neither report its result nor be closed.
  openedWindow = openWindow(
    url,
    '_blank',
    IS_POST_MESSAGE_FOR_CONF_ROOM_BOOKING_ENABLED ? undefined : 'noopener',
  );
}

function handleMessage({ origin, data: message }: MessageEvent<unknown>): void {
  if (origin !== CORP_DOMAIN || !isPlainObject(message) || !isBookingAction(message.type)) return;
  const status = isPlainObject(message.data) ? message.data.status : undefined;
  if (status !== 200) {
    logBookingStatusError(String(status));
    return;
  }
  try {
    const [closeForm] = formClosers;
    closeForm?.();
    openedWindow?.close();
    openedWindow = null;
    void refreshAfterBooking(ACTION_TEXTS[message.type], POST_MESSAGE_FOR_CONF_ROOM_TIMEOUT);
  } catch (error) {
    logSharedError(INTRANET_ERROR_CATEGORY, error);
  }
}

/** The page has one listener, for as long as anybody waits. */
export function listenForBookingResults(closeForm: () => void): () => void {
  formClosers.add(closeForm);
  window.addEventListener('message', handleMessage);
  return () => {
    formClosers.delete(closeForm);
    if (formClosers.size === 0) window.removeEventListener('message', handleMessage);
  };
}
