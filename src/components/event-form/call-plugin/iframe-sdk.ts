import { TRUECONF_PLUGIN_URL } from '@/config/constants';
import { tryOr } from '@/foundation/functions';
import { InternalSDK } from './internal-sdk';

/** What the plug-in may ask: its card answers the first two, the event form the others. */
export const iframeSdk = new InternalSDK([
  'getTheme',
  'exit',
  'getEventTitle',
  'getEventFromDateTime',
  'getEventToDateTime',
  'getEventRecurrence',
  'getEventLocation',
  'getEventCallLink',
  'setEventCallLink',
  'getEventDescription',
  'setEventDescription',
  'getEventRequiredAttendees',
  'getEventOptionalAttendees',
]);

function getPluginOrigin(): string | undefined {
  const origin = tryOr(() => new URL(TRUECONF_PLUGIN_URL ?? '').origin, undefined);
  // Every sandboxed frame has that one.
  return origin === 'null' ? undefined : origin;
}

/** A reference callback for the plug-in's frame. Without an address of the plug-in nobody is listened to. */
export function connectIframe(iframe?: HTMLIFrameElement | null): void {
  const remoteWindow = iframe?.contentWindow;
  const origin = getPluginOrigin();
  if (remoteWindow && origin) iframeSdk.createConnections({ remoteWindow, allowedOrigins: [origin] });
  else iframeSdk.destroy();
}
