/*
 * Answers which host and platform the page runs on. Host checks join what is fixed at build time
 * with the source that the caller passes; a missing source matches no host, so the build alone
 * decides. Platform checks work likewise with an optional name.
 */
import { IS_BUNDLE, IS_MOBILE_BUNDLE } from '../build-constants';
import { AppSource } from './app-source';
import { AppVariant, BUILD_VARIANT, getPlatformName, MobilePlatform } from './build-target';

type Source = string | null | undefined;

export function isBundleOrSuperapp(source?: Source): boolean {
  // In a bundle the answer is yes whatever the source.
  return IS_BUNDLE || source === AppSource.SUPERAPP;
}

/** @public */
export function isMobileBundleOrSuperapp(source?: Source): boolean {
  return IS_MOBILE_BUNDLE || source === AppSource.SUPERAPP;
}

export function isWebviewLike(source?: Source): boolean {
  return isBundleOrSuperapp(source) || source === AppSource.WEBVIEW || source === AppSource.ZUNTAL_TOUCH;
}

/** A browser's own page, hosted by no app. */
export function isRegularWeb(source?: Source): boolean {
  return !isWebviewLike(source);
}

export function isZuntalTouch(source?: Source): boolean {
  return BUILD_VARIANT === AppVariant.TOUCH && source === AppSource.ZUNTAL_TOUCH;
}

/** @public */
export function isZuntalApp(source?: Source): boolean {
  // One match is enough, so the source can decide even in a touch build.
  return (
    BUILD_VARIANT === AppVariant.ZUNTAL ||
    source === AppSource.ZUNTAL_TOUCH ||
    source === AppSource.ZUNTAL_DESKTOP
  );
}

export function isZuntalDesktop(source?: Source): boolean {
  // Both must match, so a touch build says no even for the desktop source.
  return BUILD_VARIANT === AppVariant.ZUNTAL && source === AppSource.ZUNTAL_DESKTOP;
}

export function isRozirTouch(source?: Source): boolean {
  return source === AppSource.ROZIR_TOUCH;
}

export function isEdvanoEmbedded(source?: Source): boolean {
  return source === AppSource.EDVANO_EMBEDDED;
}

function isPlatform(platform: MobilePlatform, name = ''): boolean {
  // Build and name each suffice, so in an iOS build isIOS() and isAndroid('Android') are both
  // true. The empty default matches neither platform.
  return getPlatformName() === platform || name.toLowerCase() === platform;
}

export function isAndroid(platformName?: string): boolean {
  return isPlatform(MobilePlatform.ANDROID, platformName);
}

export function isIOS(platformName?: string): boolean {
  return isPlatform(MobilePlatform.IOS, platformName);
}

export function hasTouchSupport(): boolean {
  // The typeof checks let this run where there is no window or navigator; it then gives false.
  if (typeof window !== 'undefined' && 'ontouchstart' in window) return true;
  return typeof navigator !== 'undefined' && navigator.maxTouchPoints > 0;
}
