export { connectIframe, iframeSdk } from './call-plugin/iframe-sdk';
export { useClickerLinks } from './clicker-links/use-clicker-links';
export { copyToClipboard } from './clipboard/copy-to-clipboard';
export {
  CongratulationChip,
  CongratulationInputMode,
  CongratulationKind,
} from './congratulations/congratulation-vocabulary';
export {
  castIntervalToZone,
  getCreateContentKey,
  getDefaultEventInterval,
  isFullEventObject,
  isOnlyAttendeeDeclined,
  isOwnEvent,
  isTaskCalendarEvent,
  NEW_EVENT_TEMPLATE,
  VIRTUAL_EVENT_TEMPLATE,
  VIRTUAL_EVENT_UID,
  withoutOrganizer,
} from './event-basics';
export { checkNamed } from './event-changes/check-named';
export { toAttendeeInput, toConfroomsInput } from './event-changes/event-inputs';
export type { UpdateEventRequest } from './event-changes/to-update-operation';
export { updateEvent } from './event-changes/update-event';
export { useComplaintSpam } from './event-changes/use-complaint-spam';
export { useDeleteEvent } from './event-changes/use-delete-event';
export { withdrawAttempts, withdrawEvent } from './event-changes/withdraw-event';
export { useEventQuery } from './events/use-event-query';
export { useEvents } from './events/use-events';
export {
  type FieldGroup,
  getCollapsedFieldGroups,
  markFieldGroupUsed,
} from './field-groups';
export {
  clearTrackedDraft,
  DRAFTS_NAMESPACE,
  draftsState,
  type EventDraft,
  type EventFormErrors,
  type EventFormInitialState,
  type EventFormMetrics,
  EventFormStateProvider,
  type EventFormStateValue,
  flagError,
  selectDrafts,
  selectIsCreateEventFormChange,
  useEditModeEventUid,
  useEventFormState,
  useFreeBusyContext,
  useGridFormContext,
  useResetAfterGridClick,
} from './form-context';
export {
  type AttendeesRadars,
  type DateTimeRadars,
  type FormRadarCallbacks,
  isIcsOrMlEvent,
  isMlEvent,
  useDateTimeRadars,
  useEventFormRadars,
} from './form-statistics';
export {
  increasePromoCounter,
  NativePromoType,
  nativePromoState,
  useChosenPromo,
  usePromoVisibility,
} from './promo-cards';
export { findRefused } from './reactions/find-refused';
export { type Reaction, type ReactionOptions, useEventReaction } from './reactions/use-event-reaction';
export { useEventReactionErrorHandler } from './reactions/use-event-reaction-error-handler';
export { useReactCalendars } from './reactions/use-react-calendars';
export { useRemindersCopy } from './reactions/use-reminders-copy';
export { type RestCall, RestMutationClient } from './rest-mutations/rest-mutation-client';
export {
  logBookingCalendarIdError,
  logBookingNotifyError,
  logBookingStatusError,
  logIntranetEventError,
  logIntranetEventNotFound,
  logSharedError,
} from './room-reports/booking-errors';
export {
  sendSelectMeetingFilter,
  sendSelectMeetingRoom,
  sendSelectMeetingTime,
} from './room-reports/meeting-form-statistics';
export { useBusyConfroomsMessage, useChangeOrganizerConfroomsCheck } from './rooms/busy-confrooms';
export { canBookRooms } from './rooms/can-book-rooms';
export { describeBusyConfrooms, useConfroomsFormError } from './rooms/confrooms-errors';
export { ConfroomsPlannerContext, useConfroomsPlanner } from './rooms/confrooms-planner-context';
export { createVacationEventPayload, DEFAULT_VACATION_DAYS } from './vacation/create-vacation-event-payload';
export { formatDateRange } from './vacation/format-date-range';
export { openShareChecklist } from './vacation/open-share-checklist';
export {
  buildYearList,
  getYearsPerScreen,
  MONTH_NAME_PATTERN,
} from './year-list/year-list';
