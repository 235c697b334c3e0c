/*
 * What the calendar knows before its flags are in. Whatever depends on them has a door of its own, which must not
 * be passed on here: constants, user-time, date-texts, devtools, settings-tab. `head` has one because it draws.
 */
export type { ActiveWorker } from './app-environment/active-worker';
export { getActiveWorker, rejectActiveWorker, resolveActiveWorker } from './app-environment/active-worker';
export { AppSource } from './app-environment/app-source';
export { AppVariant, BUILD_VARIANT, getPlatformName, MobilePlatform } from './app-environment/build-target';
export { getAppSource } from './app-environment/get-app-source';
export {
  getToolbarElementIds,
  LinkOpenMode,
  MAIN_TOUCH_CONTAINER_ID,
  NativeHandlerName,
  NativeRouteName,
  ToolbarPlace,
} from './app-environment/native-toolbar-names';
export {
  hasTouchSupport,
  isAndroid,
  isBundleOrSuperapp,
  isEdvanoEmbedded,
  isIOS,
  isRegularWeb,
  isRozirTouch,
  isWebviewLike,
  isZuntalDesktop,
  isZuntalTouch,
} from './app-environment/platform-checks';
export { getRuntimeEnv, isServiceWorkerSupported, isWebWorkerSupported } from './app-environment/runtime-env';
export {
  fillSuperappConfigFromUrl,
  SuperappOpenMode,
  superappConfig,
} from './app-environment/superapp-config';
export { ThemeAppearance } from './app-environment/theme-names';
export {
  BUNDLE_CONFIG_BASE,
  CUSTOM_STATIC_BASE,
  IS_ANDROID_BUNDLE,
  IS_BUNDLE,
  IS_IOS_BUNDLE,
  IS_MOBILE_BUNDLE,
  IS_ZUNTAL_DESKTOP_BUNDLE,
} from './build-constants';
export { Features, features, resetFeaturesAccessors, Source } from './features';
export type { AppConfig, RemoteConfiguration } from './page-config/app-config';
export { getAppConfig } from './page-config/app-config';
export { initClientFeatureFlags } from './page-config/client-features';
export { getClndConfig } from './page-config/clnd-config';
export type { ConfigurableString, ConfigurableValue } from './page-config/configurable-value';
export { getConfigurableString, getConfigurableValue } from './page-config/configurable-value';
export { OstrelSection } from './page-config/ostrel-section';
export { getOutsourcedThemesBaseUrl } from './page-config/outsourced-themes-base-url';
export type { OfflineIdentifierType, PageSettings } from './page-config/page-settings';
export { ssrFeatureAccessor } from './page-config/page-settings';
export { parseIntOrUndefined } from './page-config/parse-int-or-undefined';
export { defineProjectConfig, getProjectConfig, setProjectConfig } from './page-config/project-config';
export type { SsrProps, ThemeInfo } from './page-config/ssr-props';
export { getSsrProps } from './page-config/ssr-props';
export { defaultValues } from './page-config/template-functions';
export { setTrailingSlash } from './set-trailing-slash';
export { AttachesBridgeType } from './vocabulary/attaches-bridge-type';
export { CALENDAR_KIND_BY_TYPE, CalendarKind, NEW_TASKS_CALENDAR_UID } from './vocabulary/calendar-kind';
export { CallLinkState, CallProvider } from './vocabulary/call-provider';
export {
  CSV_BOM,
  CSV_ESCAPED_QUOTE,
  CSV_FORMULA_GUARD,
  CSV_LINE_END,
  CSV_QUOTE,
  CSV_QUOTE_TRIGGERS,
  CSV_SEPARATOR,
} from './vocabulary/csv';
export {
  ATTENDEE_CHIPS_SHOW_LIMIT,
  ATTENDEES_EXCEEDED_LIMIT,
  ATTENDEES_MAX_FETCH,
  ATTENDEES_PAGE_SIZE,
  DESCRIPTION_INPUT_TEST_ID,
  EventFormError,
  EventFormFocusField,
  EventFormSection,
  EventFormVersion,
  FORM_TITLE_TEST_ID,
} from './vocabulary/event-form';
export {
  Access,
  AccessInput,
  AttendeeRole,
  AttendeeStatus,
  CalendarReactionStatus,
  CalendarStatus,
  CalendarType,
  DescType,
  EventSource,
  RecurrenceFreq,
  RecurrenceRange,
  ReminderType,
  TutorialState,
  WeekDayName,
} from './vocabulary/graphql-enums';
export { InAppPromoType } from './vocabulary/in-app-promo-type';
export { LoadState } from './vocabulary/load-state';
export { MlEventCategory, MlEventKind } from './vocabulary/mail-events';
export { NewEventSource } from './vocabulary/new-event-source';
export { AgendaView, OnboardingSource, TouchViewMode, ViewName } from './vocabulary/views';
