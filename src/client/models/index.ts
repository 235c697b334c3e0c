export { getCalDavPrincipalUrl } from './calendars/caldav-principal-url';
export type {
  DetailedCalendar,
  ListedCalendar,
  SingleCalendar,
} from './calendars/calendar';
export {
  CalendarsPageMode,
  sendEmptyStatePromoAddStat,
  sendEmptyStatePromoCloseStat,
  sendEmptyStatePromoShownStat,
  sendEnabledCalendarsStats,
  sendInterestingEventClickStat,
  sendSharingLinkIconClickStat,
} from './calendars/calendar-analytics';
export type { CalendarAccessEntry } from './calendars/calendar-attendee-mutations';
export {
  type NewCalendar,
  useCheckImportCalendarUrl,
  useCreateCalendar,
  useImportCalendar,
  useUpdateCalendar,
} from './calendars/calendar-mutations';
export {
  type CalendarGroup,
  groupCalendarsByType,
  listCalendarsForEvent,
} from './calendars/calendar-order';
export {
  canDeleteCalendar,
  canWriteCalendar,
  findOtherCalendar,
  getHolidayCalendarUids,
  getMaxSortWeight,
  isCalendarOwner,
  isHolidayCalendar,
  isLockedCalendar,
  isMlCalendar,
} from './calendars/calendar-rules';
export { publicCalendars } from './calendars/calendar-settings.generated';
export { deletedCalendarUids } from './calendars/deleted-calendars';
export { getDistinctTitle } from './calendars/distinct-title';
export { fetchNewestCalendar } from './calendars/fetch-newest-calendar';
export { planCalendarSave } from './calendars/plan-calendar-save';
export { buildPublicCalendarsBatch } from './calendars/public-calendars-batch';
export { toCalendarInput } from './calendars/to-calendar-input';
export { useCalendarOptions } from './calendars/use-calendar-options';
export {
  useAcceptedCalendars,
  useActiveCalendar,
  useCalendar,
  useCalendars,
  useDetailedCalendars,
  useLatestCalendar,
} from './calendars/use-calendars';
export { useDeleteCalendar, useDeleteCalendarMutation } from './calendars/use-delete-calendar';
export { showCalendarSaveError, useSaveCalendar } from './calendars/use-save-calendar';
export { useVisibleCalendars } from './calendars/use-visible-calendars';
export { escapeHtml } from './description/escape-html';
export { hasMarkup } from './description/has-markup';
export { htmlToText } from './description/html-to-text';
export { isBlock } from './description/is-block';
export { textToHtml } from './description/text-to-html';
export { toFormDescription } from './description/to-form-description';
export { createCalendarErrors, invitationAnswerErrors, isMadeForSome } from './errors/calendar-errors';
export {
  ATTENDEE_NOT_FOUND_MESSAGE,
  formatFailedAttendeesText,
  getFailedAttendees,
} from './errors/failed-attendees';
export { GqlErrorMessages, getServerMessages, type KnownServerError } from './errors/gql-error-messages';
export { EVENT_NOT_FOUND, isGone, isOfNoCalendar, NO_ACCESS } from './errors/is-gone';
export { PlainErrorMessages } from './errors/plain-error-messages';
export { showRequestError } from './errors/show-request-error';
export {
  AskedAnewError,
  type InvitedHours,
  isSeriesAnswer,
  refuseOutdatedAnswer,
  type SentAnswer,
  toSeriesAnswer,
} from './events/asked-anew';
export type { AttendeeWithRole } from './events/attendee-selections';
export { buildUpdateEventMutation, type EventChanges } from './events/build-update-event-mutation';
export type {
  CalendarEvent,
  DisplayEvent,
  EventAttach,
  EventCalendar,
  EventOrganizer,
  EventTimes,
  LiteEvent,
  NormalizedEvent,
  WithDates,
} from './events/calendar-event';
export { getChangedInterval } from './events/changed-interval';
export {
  getDaySpan,
  isFullDayEventOnDate,
  isFullDayLike,
  isInDayEventOnDate,
  splitFullDayEvents,
  takesPartOfDay,
  takesWholeDay,
} from './events/event-days';
export { compareEventsByIdentity, compareEventsByTime, type OrderedEvent } from './events/event-order';
export { FIRST_ATTENDEES_DEFAULT, getEventsVariables } from './events/events-variables';
export {
  type EventClient,
  fetchNewestEvent,
  fetchSeries,
  getNewestEventVariables,
} from './events/fetch-newest-event';
export { findInOtherCalendars } from './events/find-in-other-calendars';
export { toListedEvent, useListedEvents } from './events/listed-events';
export {
  mergeWhole,
  type SavedValues,
  WHOLE_LISTS,
  WHOLE_PARTS,
  type WholeParts,
} from './events/merge-whole';
export { followNewEvents, showNewEvent } from './events/new-event';
export { normalizeEvent } from './events/normalize-event';
export { OutdatedChangeError, ReplannedError } from './events/outdated-change';
export { createPlaceholderEvent, MOCK_ATTENDEE } from './events/placeholder-event';
export { refetchActiveEvents, refetchActiveQueries } from './events/refetch-active-events';
export { toDisplayDates } from './events/to-display-dates';
export { useDisplayEvents } from './events/use-display-events';
export { toEnumLiteral, toStringLiteral } from './graphql-literals';
export { defineModel, defineQuery } from './query-kit/define-model';
export { enqueueModelFetch } from './query-kit/enqueue-model-fetch';
export { createModelFetcher } from './query-kit/model-fetcher';
export { useModelExtraParams } from './query-kit/model-params';
export { useModelMutationActivity } from './query-kit/mutation-activity';
export { useLiveQuery } from './query-kit/use-live-query';
export { useQueryOutcome } from './query-kit/use-query-outcome';
export { useQueryRefresh } from './query-kit/use-query-refresh';
export { UI_ACTION_LOG_TEXTS } from './ui-action-log-texts';
export { fetchSuggestedRegions } from './user/fetch-regions';
export { awaitUserTimezone, learnUserTimezone } from './user/learn-user-timezone';
export {
  type AccountTimezone,
  initTimezone,
  initTimezoneOnce,
  setSearchBy,
} from './user/timezone-actions';
export { onTimezoneChange } from './user/timezone-news';
export { setTimezone } from './user/timezone-settings-actions';
export { useCurrentUser } from './user/use-current-user';
