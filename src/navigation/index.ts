export type { CreatePrefill } from './create-location';
export type { RecurrenceParam, ReminderParam } from './event-params';
export { isFormPage } from './form-page';
export { HashHistoryStack, patchHistoryForHashRouting } from './hash-history';
export { locationService } from './location-service';
export type { Navigate, NavigateOptions, SetSearchParams } from './navigation-service';
export { NavigationService } from './navigation-service';
export {
  ALL_TEMPLATES,
  CALENDAR_PAGE_TITLES,
  CREATE_CALENDAR_TITLE,
  CREATE_EVENT_TITLE,
  EDIT_CALENDAR_TITLE,
  EDIT_EVENT_ORGANIZER_TITLE,
  EMPTY_PAGE_TITLE,
  EVENT_PAGE_TITLES,
  IMPORT_CALENDAR,
  INBOX_TITLE,
  PUBLIC_CALENDARS_TITLE,
  TEMPLATES_TITLE,
  TOUCH_EDIT_EVENT_TITLE,
  TOUCH_EDIT_TASK_TITLE,
  TUTORIAL_TITLE,
  UPDATES_TITLE,
} from './page-titles';
export type { DateAndView } from './route-date';
export {
  dateFromYmd,
  getDateAndViewFromPath,
  getLastRouteDate,
  getWebRouteDateParams,
  readRouteDay,
  resolveRouteDate,
} from './route-date';
export type { RouteMatch } from './route-match';
export type { CongratulationType, DraftLocation, SettingsLocation } from './routes';
export { routes } from './routes';
export { getSearchParams } from './search-params';
export type { CreateEventParams, OpenEventParams } from './start-actions';
export {
  OpenActionName,
  OpenActionSource,
  parseCreateEventActionParams,
  parseOpenEventActionParams,
  readNamedDay,
} from './start-actions';
export {
  convertHashToRouterPath,
  isNativeFragment,
  normalizeStartLocation,
  openOutside,
} from './start-location';
export type { StartResult } from './start-route';
export { buildStartCreateLocation, resolveStartRoute, toOwnPath } from './start-route';
export type { RouteName } from './templates';
export type { RawUrlParams, UrlParams } from './url-params';
export { normalizeUrlParams, REACT_STATUS_URL_PARAM } from './url-params';
export {
  getPathBefore,
  getShownVisit,
  hasUnanswered,
  hasUnsaved,
  hasWork,
  isFirstPage,
  keepPageOnEntry,
  pageChanges,
} from './visits/follow-visits';
export type { Visit } from './visits/visit';
export { guardSteps, useHoldUnsaved, useVisit, VisitContext, VisitProvider } from './visits/visit-provider';
