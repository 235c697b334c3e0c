export {
  AGENDA_STATE_NAMESPACE,
  agendaState,
  selectAgendaSelectedEvent,
  selectAgendaShowForm,
  setAgendaSelectedEvent,
} from './agenda-state';
export {
  CONFROOMS_INITIAL_STATE,
  CONFROOMS_NAMESPACE,
  type ConfroomsState,
  confroomsState,
  selectBusyConfrooms,
  selectConfroomOverlaps,
  selectConfroomsList,
  selectIsConfroomOverlapsLoadingError,
  selectIsRecurrenceDatesLoadingError,
} from './confrooms-state';
export {
  CONGRATULATIONS_INITIAL_STATE,
  type CongratulationTextLength,
  congratulationsPageState,
  toggleTooltip,
} from './congratulations-page-state';
export { type EmbeddedCalendar, EventBusMessage, embeddedState, selectEmbeddedState } from './embedded-state';
export {
  addUpdateInterval,
  type ChangedInterval,
  globalStateStore,
  removeUpdateInterval,
  selectActiveCalendarUid,
  setActiveCalendarUid,
  useActiveCalendarUid,
  useUpdatedEventIntervals,
} from './global-state-store';
export { gridEventsFiltersState, selectActiveGridFilters } from './grid-events-filters-state';
export { closePublicCalendarsEmptyStatePromo } from './hidden-calendars/close-promo';
export {
  hiddenCalendarsState,
  hiddenCalendarUids,
  publicCalendarsPromoClosed,
  useHiddenCalendarUids,
  usePublicCalendarsPromoClosed,
} from './hidden-calendars/hidden-calendars-state';
export { hideCalendar, showCalendar } from './hidden-calendars/switch-calendar';
export { sendSwitchCalendarStat } from './hidden-calendars/switch-calendar-stat';
export { inboxCountAtom } from './inbox-count';
export {
  type CustomToastData,
  type ErrorToastData,
  type NotifyAction,
  type NotifyState,
  notifyState,
  type SuccessToastData,
  type Toast,
  type ToastAction,
  type ToastContent,
} from './notify-state';
export { offlineAttachesState } from './offline-attaches-state';
export {
  PUBLIC_SHARING_CALENDAR_NAMESPACE,
  publicSharingCalendarState,
} from './public-sharing-calendar-state';
export { setSettingsActiveTab, setSettingsIsOpen, settingsState } from './settings/settings-state';
export {
  PUBLIC_CALENDARS_PATH_PARAM,
  SETTINGS_ACTIONS,
  SETTINGS_PAGES,
  SETTINGS_TAB_IDS,
  type SettingsPageId,
  type SettingsRow,
  type SettingsRowId,
  type SettingsTabId,
} from './settings/settings-tabs';
export { SETTINGS_TEST_IDS } from './settings/settings-test-ids';
export { setSidebarOpen, sidebarOpenAtom, useIsSidebarOpen } from './sidebar-open';
export { createStateCell, type StateCell, useStateCell } from './state-cell';
export {
  sendGetViewModeErrorStat,
  sendSetViewModeErrorStat,
  sendStorageErrorStat,
} from './storage-error-stats';
export { createStoredChoice, useStoredChoice } from './stored-choice';
export { formatUtcOffset } from './timezone/format-utc-offset';
export { getTimezoneLabel, type TimezoneOption, toTimezoneOptions } from './timezone/timezone-options';
export {
  selectTimezoneIsLoading,
  selectTimezoneOptions,
  selectTimezoneRegionId,
  selectTimezoneRegionName,
  selectUserTimezone,
  timezoneSettingsState,
} from './timezone/timezone-settings-state';
export { selectTouchEditTitle, setTouchEditTitle, touchEditTitleState } from './touch-edit-title-state';
export { DEFAULT_TOUCH_VIEW, touchViewChoice, viewModeState } from './view-mode-state';
export {
  selectWindowHeight,
  selectWindowSize,
  useIsTouchMobile,
  useWindowSize,
  type WindowSize,
  windowSizeState,
} from './window-size-state';
