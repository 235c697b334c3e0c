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
export { useBusyConfroomsMessage, useChangeOrganizerConfroomsCheck } from './rooms/busy-confrooms';
export { canBookRooms } from './rooms/can-book-rooms';
export { describeBusyConfrooms, useConfroomsFormError } from './rooms/confrooms-errors';
export { ConfroomsPlannerContext, useConfroomsPlanner } from './rooms/confrooms-planner-context';
export {
  sendSelectMeetingFilter,
  sendSelectMeetingRoom,
  sendSelectMeetingTime,
} from './rooms/meeting-form-statistics';
