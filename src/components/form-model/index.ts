export {
  EventFormField,
  isAnyEventFieldChanged,
  isAttendeesChanged,
  isCalendarChanged,
  isColorChanged,
  isEventBodyChanged,
  isNoteChanged,
  isRecurrenceChanged,
  isReminderChanged,
} from './changes/event-form-field';
export { getChangedFormFields, hasFormChanges } from './changes/get-changed-form-fields';
export { isRecurrenceEqual } from './changes/is-recurrence-equal';
export { areRemindersChanged } from './changes/value-comparisons';
export { type CreateEventPayload, createPayloadToFormState } from './create-payload-to-form-state';
export { endsLine, isEmptyLine } from './description/html-lines';
export { HtmlText } from './description/html-text';
export { type CallInfo, mergeCallInfoIntoDescription } from './description/merge-call-info-into-description';
export { sanitizeDescription } from './description/sanitize-description';
export { attendeeAlreadyInvitedMessage, eventChangeErrorHandler } from './event-change-error-handler';
export { EventCreateSource } from './event-create-source';
export {
  type CreateAttempt,
  type EventFormMode,
  type EventFormState,
  type FormCalendar,
  type FormLocation,
  getDefaultEventFormState,
  type InviteAttach,
  type InviteMessage,
  type SetEventFormState,
} from './event-form-state';
export { eventToFormState } from './event-to-form-state';
export {
  followMovedTime,
  followStart,
  isRuleFollowing,
  startWithSeries,
} from './follow-start';
export {
  attendeesFromConnection,
  type FormAttendee,
  makeVirtualAttendee,
  removeOrganizerFromAttendees,
  virtualAttendeeFromEmail,
} from './form-attendee';
export { type FormKind, getFormKind } from './form-kind';
export {
  EVENT_FORM_PLACEHOLDERS,
  getDescriptionPlaceholder,
  REST_SYMBOLS_FOR_SHOW_COUNTER,
} from './form-settings';
export {
  CALENDARS_SELECT_TEST_IDS,
  EMOJI_TEST_IDS,
  EVENT_FORM_TEST_IDS,
  REMINDER_TEST_IDS,
} from './form-test-ids';
export { getMlEventKind } from './get-ml-event-kind';
export { getTextLengthValidator } from './get-text-length-validator';
export { CALENDAR_SUBSCRIPTION_TEST_IDS, EVENT_LIST_TEST_IDS, TUTORIAL_TEST_IDS } from './list-test-ids';
export { type EventEdit, type EventSave, getWriteTime, isIn, PLACE, toTime } from './open-event/event-save';
export { giveWay } from './open-event/give-way';
export { joinHours, TIMES } from './open-event/join-hours';
export { compareLost } from './open-event/lost-save';
export { mergeChanges, mergePeople } from './open-event/merge-changes';
export { type KeptEdit, OpenEvent } from './open-event/open-event';
export { type SaveChoice, type SaveRoads, saveChanges } from './open-event/save-changes';
export { followSeries, noteSave, type OwnSave, ownSaves } from './open-event/series-parts';
export { formatTime } from './range/clock-time';
export {
  type DateTimeRange,
  getLocalEnd,
  getLocalStart,
  isStoredForm,
  toStoredRange,
} from './range/date-time-range';
export { getStartInstant } from './range/get-start-instant';
export { getUsualStart } from './range/get-usual-start';
export { moveByDays } from './range/move-range';
export {
  getEndTimeOptions,
  getStartTimeOptions,
  MORE_THAN_24_HOURS_TEXT,
  type TimeOption,
} from './range/time-options';
export { type DateTimeRangeControls, useDateTimeRange } from './range/use-date-time-range';
export {
  DEFAULT_REMINDERS,
  filterFormReminders,
  isReminderShown,
  type Reminder,
  ReminderInterval,
} from './reminders/reminder';
export {
  formatReminderInterval,
  getUnitNoun,
  SECONDS_BY_UNIT,
  toAmountAndUnit,
} from './reminders/reminder-interval-text';
