/** "android", "ios", "zuntal-desktop", or another text for the build that the page server renders. */
const packaging: string = import.meta.env?.VITE_PACKAGING ?? 'android';

export const IS_IOS_BUNDLE = packaging === 'ios';
export const IS_ANDROID_BUNDLE = packaging === 'android';
export const IS_ZUNTAL_DESKTOP_BUNDLE = packaging === 'zuntal-desktop';

export const IS_MOBILE_BUNDLE = IS_IOS_BUNDLE || IS_ANDROID_BUNDLE;

/** The page is a packaged document served by a native host, not one rendered by the page server. */
export const IS_BUNDLE = IS_MOBILE_BUNDLE || IS_ZUNTAL_DESKTOP_BUNDLE;

function getBundleConfigBase(): string {
  if (IS_IOS_BUNDLE) return 'calendarhandler-webview://';
  if (IS_ZUNTAL_DESKTOP_BUNDLE) return 'zuntal-plugin://calendar/bundle/';
  return '/';
}

function getCustomStaticBase(): string | undefined {
  if (IS_ANDROID_BUNDLE) return '/bundles/calendar-superapp/';
  if (IS_ZUNTAL_DESKTOP_BUNDLE) return '/';
  if (IS_IOS_BUNDLE) return '';
  return undefined;
}

/** Where the document finds "ostrel.js" and "app-config.js" of the native host. */
export const BUNDLE_CONFIG_BASE = getBundleConfigBase();

/** Where the static files of a packaged document lie. */
export const CUSTOM_STATIC_BASE = getCustomStaticBase();

/** The last part of the version that logs and errors carry. */
export const NATIVE_BUILD_TAG = '5.android-0';
