/*
 * Turns a named moment of the interface into a vibration request for the native side. Callers take
 * a name from `actions` and pass it to `sendHapticEvent`, which looks up the numbers and sends
 * them over the bridge as JSON text.
 */
import { isBundleOrSuperapp } from '@/config';
import { IS_HAPTIC_RESPONSE_ENABLE } from '@/config/constants';
import { CoreError } from '@/foundation/errors';
import { MailCoreBridge } from '@/storage/bridge';
import { AppLogger } from '@/telemetry/logger';

/** The numbers are each platform's own names for its vibrations. */
const HAPTIC_EVENTS = {
  GridCreateEvent: { android: { effect: 12 }, ios: { type: 1, subtype: 2 } },
  SaveEvent: { android: { effect: 16 }, ios: { type: 2, subtype: 0 } },
  ChangeWeek: { android: { effect: 26 }, ios: { type: 3 } },
  OpenNavigation: { android: { effect: 23 }, ios: { type: 3 } },
  HideNavigation: { android: { effect: 24 }, ios: { type: 3 } },
} as const;
type HapticEvent = keyof typeof HAPTIC_EVENTS;

const actions = {
  gridCreateEvent: 'GridCreateEvent',
  saveEvent: 'SaveEvent',
  changeWeek: 'ChangeWeek',
  openNavigation: 'OpenNavigation',
  hideNavigation: 'HideNavigation',
} as const satisfies Record<string, HapticEvent>;

function sendHapticEvent(action: HapticEvent): void {
  // In a plain browser the request is dropped without a log entry, unless the flag turns it on.
  if (!isBundleOrSuperapp() && !IS_HAPTIC_RESPONSE_ENABLE) return;
  if (!(action in HAPTIC_EVENTS)) {
    const message = '[useHapticEvents#sendHapticEvent] Unknown Haptic Event';
    AppLogger.get().error(message, { error: new CoreError(message), skipTracer: true });
    return;
  }
  // Both platforms' numbers travel together: SaveEvent gives
  // {"android":{"effect":16},"ios":{"type":2,"subtype":0}}.
  const payload = JSON.stringify(HAPTIC_EVENTS[action]);
  MailCoreBridge.get().triggerHapticFeedback(payload);
  AppLogger.get().info('[useHapticEvents#sendHapticEvent] trigger haptic feedback', { action, payload });
}

/**
 * One object for all callers, so the hook returns the same reference at each render and does not
 * set off effects that depend on it.
 */
const haptics = { actions, sendHapticEvent };

export function useHapticEvents(): typeof haptics {
  return haptics;
}
