/** Which host shows the calendar. Compared as exact texts, whatever their separators. */
export const AppSource = {
  WEB: 'web',
  WEBVIEW: 'webview',
  SUPERAPP: 'superapp',
  OLD_TOUCH: 'old_touch',
  SILVANO: 'silvano',
  TOUCH: 'touch',
  EMBEDDED: 'embedded',
  NEW_WEB: 'new_web',
  ZUNTAL_WEB: 'zuntal_web',
  WIDGETS: 'widgets',
  ZUNTAL_DESKTOP: 'zuntal_desktop',
  ZUNTAL_TOUCH: 'zuntal',
  ROZIR_TOUCH: 'rozir-touch',
  EDVANO_EMBEDDED: 'edvano-embedded',
  SHARED_CALENDAR: 'shared-calendar',
} as const;
export type AppSource = (typeof AppSource)[keyof typeof AppSource];
