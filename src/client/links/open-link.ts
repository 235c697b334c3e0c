/*
 * Opens links through one shared opener, which chooses at each call between the messenger's bridge
 * and an ordinary window. `openLink` completes an address, tests its protocol and only then hands
 * it to `calendarWindowOpen`, which tests nothing itself.
 */
import { LINK_ALLOWED_PROTOCOLS, WINDOW_OPEN_SELF_LOCATION, WINDOW_OPEN_STRATEGY } from '@/config/constants';
import { tryOr } from '@/foundation/functions';
import { isString } from '@/foundation/guards';
import { createWindowOpener, LinkTarget, withScheme } from '@/foundation/links';
import { ZuntalBridgeService, ZuntalPlatformAction } from '@/storage/bridge';

export interface OpenLinkOptions {
  checkProtocol?: boolean;
}

const opener = createWindowOpener({
  // Asked at each call: the messenger's bridge may come later than the page.
  settings: () => ({
    strategy: WINDOW_OPEN_STRATEGY ?? (ZuntalBridgeService.get().exists ? 'zuntal-bridge' : 'window'),
    targetSelfAsLocationReassign: WINDOW_OPEN_SELF_LOCATION,
  }),
  webviewBridge: (url) =>
    ZuntalBridgeService.get().send({ action: ZuntalPlatformAction.OpenLink, payload: { url } }),
});

/** For addresses of our own making; whatever comes from outside goes through `openLink`. */
export function calendarWindowOpen(url: string, target: LinkTarget = LinkTarget.blank): void {
  opener.windowOpen(url, target);
}

export function openWindow(...args: Parameters<Window['open']>): Window | null {
  return window.open(...args);
}

export function hasAllowedProtocol(url: string): boolean {
  return tryOr(() => LINK_ALLOWED_PROTOCOLS.includes(new URL(url).protocol), false);
}

/**
 * With a string in second place the options are read from the third; otherwise the second is the
 * options, and the third counts only if the second is missing. Nothing is opened when the result
 * is 'unsafe'.
 */
export function openLink(
  url: string,
  targetOrOptions?: LinkTarget | OpenLinkOptions,
  options?: OpenLinkOptions,
): 'opened' | 'unsafe' {
  const hasTarget = isString(targetOrOptions);
  const { checkProtocol = true } = (hasTarget ? options : (targetOrOptions ?? options)) ?? {};
  // The scheme must be there before the test, since `new URL` throws on an address without one.
  const address = withScheme(url);
  if (checkProtocol && !hasAllowedProtocol(address)) return 'unsafe';
  calendarWindowOpen(address, hasTarget ? targetOrOptions : undefined);
  return 'opened';
}
