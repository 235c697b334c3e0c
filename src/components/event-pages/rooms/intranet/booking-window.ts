import {
  CORP_DOMAIN,
  IS_POST_MESSAGE_FOR_CONF_ROOM_BOOKING_ENABLED,
  POST_MESSAGE_FOR_CONF_ROOM_TIMEOUT,
} from '@/config/constants';
import { isPlainObject } from '@/foundation/guards';
import { ZuntalBridgeService } from '@/storage/bridge';
import { openLink, openWindow } from '@/ui/links';
import { ACTION_TEXTS, INTRANET_ERROR_CATEGORY, isBookingAction } from './booking-actions';
import { logBookingStatusError, logSharedError } from './booking-errors';
import { refreshAfterBooking } from './refresh-after-booking';

/** Each with the form that it was opened from: when it reports, another one may be on the screen. */
const openWindows = new Map<Window, object>();
/** One for each button on the screen that opens the window, with its form: one call closes that. */
const formClosers = new Map<() => void, object>();

export function openBookingWindow(url: string, form: object): void {
  if (ZuntalBridgeService.get().exists) {
    openLink(url);
    return;
  }
  // Without an opener the page could neither report its result nor be closed.
  const features = IS_POST_MESSAGE_FOR_CONF_ROOM_BOOKING_ENABLED ? undefined : 'noopener';
  const opened = openWindow(url, '_blank', features);
  if (opened) openWindows.set(opened, form);
}

function handleMessage({ origin, source, data: message }: MessageEvent<unknown>): void {
  if (origin !== CORP_DOMAIN || !isPlainObject(message) || !isBookingAction(message.type)) return;
  const status = isPlainObject(message.data) ? message.data.status : undefined;
  if (status !== 200) {
    logBookingStatusError(String(status));
    return;
  }
  try {
    const sender = [...openWindows].find(([opened]) => opened === source) ?? [...openWindows].pop();
    const [closeForm] = [...formClosers].find(([, form]) => !sender || form === sender[1]) ?? [];
    closeForm?.();
    sender?.[0].close();
    if (sender) openWindows.delete(sender[0]);
    void refreshAfterBooking(ACTION_TEXTS[message.type], POST_MESSAGE_FOR_CONF_ROOM_TIMEOUT);
  } catch (error) {
    logSharedError(INTRANET_ERROR_CATEGORY, error);
  }
}

/** The page has one listener, for as long as anybody waits. */
export function listenForBookingResults(closeForm: () => void, form: object): () => void {
  formClosers.set(closeForm, form);
  window.addEventListener('message', handleMessage);
  return () => {
    formClosers.delete(closeForm);
    if (formClosers.size === 0) window.removeEventListener('message', handleMessage);
  };
}
