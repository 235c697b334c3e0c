/*
 * Whose scripts run in the page beside ours. A deployment lists the hosts that it meets; each is a pattern that may
 * match anywhere in a stack.
 */

/** Advertising networks and exchanges, verification and measurement counters, web analytics, tag managers. */
export const counterHosts = [
  'ads.korvalo.example',
  'ad-network.example',
  'ad-exchange.example',
  'ad-verification.example',
  'counter.example',
  'web-analytics.example',
  'tag-manager.example',
];

/** Web portals, video services, the messenger. */
export const portalHosts = ['portal.korvalo.example', 'video.example', 'zuntal.korvalo.example'];

export const keyboardExtensionHost = 'keyboard-extension.example';

/** The origin that the Android web view gives to the app's assets. */
export const androidAssetOrigin = 'https://calendar.korvalo.example';

/** The folder of the installed app, as addresses of files name it on iOS. */
export const iosPackageDirectory = 'KorvaloMail.app';
