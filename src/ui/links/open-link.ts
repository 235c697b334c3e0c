/*
 * Opens addresses through one shared opener, which uses either the browser's window or the
 * messenger's bridge. `openLink` completes the address, checks its protocol and passes it to
 * `calendarWindowOpen`, which settles the target. `openWindow` goes straight to the browser and
 * skips all of this.
 */
import { LINK_ALLOWED_PROTOCOLS, WINDOW_OPEN_SELF_LOCATION, WINDOW_OPEN_STRATEGY } from '@/config/constants';
import { tryOr } from '@/foundation/functions';
import { isString } from '@/foundation/guards';
import { createWindowOpener, isOtherSite, LinkTarget, withScheme } from '@/foundation/links';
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

/**
 * Outside a frame `parent` and `top` are this very window, so they would replace the page just as
 * `self` does.
 */
function isThisPage(target: LinkTarget): boolean {
  if (target === LinkTarget.self) return true;
  return window.parent === window && (target === LinkTarget.parent || target === LinkTarget.top);
}

/** For addresses of our own making; whatever comes from outside goes through `openLink`. */
export function calendarWindowOpen(url: string, target: LinkTarget = LinkTarget.blank): void {
  // Another site must not take the calendar's place.
  opener.windowOpen(url, isThisPage(target) && isOtherSite(url) ? LinkTarget.blank : target);
}

export function openWindow(...args: Parameters<Window['open']>): Window | null {
  return window.open(...args);
}

/**
 * `protocol` keeps its colon, as in `https:`, so entries of the list need one too. An address that
 * cannot be parsed, such as `/relative`, throws and counts as not allowed.
 */
export function hasAllowedProtocol(url: string): boolean {
  return tryOr(() => LINK_ALLOWED_PROTOCOLS.includes(new URL(url).protocol), false);
}

/**
 * Options may come second, or third after a target. `'unsafe'` means that nothing was opened.
 */
export function openLink(
  url: string,
  targetOrOptions?: LinkTarget | OpenLinkOptions,
  options?: OpenLinkOptions,
): 'opened' | 'unsafe' {
  const hasTarget = isString(targetOrOptions);
  const { checkProtocol = true } = (hasTarget ? options : (targetOrOptions ?? options)) ?? {};
  const address = withScheme(url);
  if (checkProtocol && !hasAllowedProtocol(address)) return 'unsafe';
  calendarWindowOpen(address, hasTarget ? targetOrOptions : undefined);
  return 'opened';
}
