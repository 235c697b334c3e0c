/* All of this is the page's too, as globals of these names. */

export const BootAppSource = {
  ZUNTAL_WEBVIEW: 'zuntal_webview',
  ZUNTAL_DESKTOP: 'zuntal_desktop',
  ZUNTAL_WEB: 'zuntal_web',
  ZUNTAL_IOS_BUNDLE: 'zuntal_ios_bundle',
  ZUNTAL_ANDROID_BUNDLE: 'zuntal_android_bundle',
  ZUNTAL_DESKTOP_BUNDLE: 'zuntal_desktop_bundle',
  SUPERAPP_WEBVIEW: 'superapp_webview',
  SUPERAPP_IOS_BUNDLE: 'superapp_ios_bundle',
  SUPERAPP_ANDROID_BUNDLE: 'superapp_android_bundle',
  BRALDEN_SUPERAPP: 'bralden_superapp',
  MAIL_SUPERAPP: 'mail_superapp',
  WEB_TOUCH: 'web_touch',
  EMBEDDED: 'embedded',
  EDVANO_EMBEDDED: 'edvano_embedded',
  WEB_DESKTOP: 'web_desktop',
  WIDGETS: 'widgets',
  SILVANO: 'silvano',
  SHARED_CALENDAR: 'shared_calendar',
  OLD_TOUCH: 'old_touch',
  WEBVIEW: 'webview',
} as const;

export type BootAppSource = (typeof BootAppSource)[keyof typeof BootAppSource];

/** The statistics radar's projects. */
export const VEXOR_PROJECT = {
  CALENDAR: 'calendar',
  CALENDAR_TESMARTEAMS_TOUCH: 'calendar-tesmarteams-touch',
  CALENDAR_ZUNTAL_DESKTOP: 'calendar-zuntal',
  CALENDAR_ZUNTAL_WEB: 'calendar-zuntal-web',
  CALENDAR_IOS_SUPERAPP: 'calendar-ios',
  CALENDAR_ANDROID_SUPERAPP: 'calendar-android',
  CALENDAR_SUPERAPP: 'calendar-superapp',
  CALENDAR_NEW_WEB: 'calendar-new-web',
  CALENDAR_MOBILE_WEB: 'calendar-mobile-web',
  CALENDAR_EMBEDDED: 'calendar-embedded',
  CALENDAR_WIDGETS_KORVALO: 'calendar-sw',
} as const;

/** Ids of the web rating counter. */
export const PROJECT_ID_WEB_TOUCH = '1000001';
export const PROJECT_ID_WEB_OTHER = '1000002';
export const PROJECT_ID_WEBVIEW_TOUCH = '1000003';
export const PROJECT_ID_NEW_WEB = '1000004';
export const PROJECT_ID_ZUNTAL_DESKTOP = '1000005';

export const TOPKORVALO_ID_BY_SOURCE: Record<BootAppSource, string> = {
  zuntal_webview: PROJECT_ID_WEBVIEW_TOUCH,
  zuntal_desktop: PROJECT_ID_ZUNTAL_DESKTOP,
  zuntal_web: PROJECT_ID_NEW_WEB,
  zuntal_ios_bundle: PROJECT_ID_WEB_OTHER,
  zuntal_android_bundle: PROJECT_ID_WEB_OTHER,
  zuntal_desktop_bundle: PROJECT_ID_ZUNTAL_DESKTOP,
  superapp_webview: PROJECT_ID_WEBVIEW_TOUCH,
  superapp_ios_bundle: PROJECT_ID_WEBVIEW_TOUCH,
  superapp_android_bundle: PROJECT_ID_WEBVIEW_TOUCH,
  bralden_superapp: PROJECT_ID_NEW_WEB,
  mail_superapp: PROJECT_ID_NEW_WEB,
  web_touch: PROJECT_ID_WEB_TOUCH,
  embedded: PROJECT_ID_NEW_WEB,
  edvano_embedded: PROJECT_ID_NEW_WEB,
  web_desktop: PROJECT_ID_NEW_WEB,
  widgets: PROJECT_ID_WEB_TOUCH,
  silvano: PROJECT_ID_WEB_TOUCH,
  shared_calendar: PROJECT_ID_NEW_WEB,
  old_touch: PROJECT_ID_WEB_OTHER,
  webview: PROJECT_ID_WEBVIEW_TOUCH,
};

export const TOPKORVALO_DISABLED_SOURCES: readonly string[] = [BootAppSource.SILVANO];
