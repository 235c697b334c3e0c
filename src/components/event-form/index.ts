export { getCalendarFill } from './body/calendar-reminders';
export { CalendarSelectField } from './calendar-select/calendar-select-field';
export {
  type DeleteEventHandler,
  type DeletionRoads,
  type EventUpdate,
  type EventUpdateInput,
  useAskForCalendars,
  useDeleteEventFromForm,
  useSlowNetworkSubmit,
  useUpdateEventConfirmation,
} from './confirmations';
export { DateTimeFormField, DateTimeRangeField } from './date-time/date-time-range-field';
export type {
  AttachesRowProps,
  EventFormProps,
  EventFormSlots,
  InviteAttachesRowProps,
  InviteMessageRowProps,
  PlaceRowProps,
} from './event-form-props';
export { EventForm } from './frame/event-form';
export { useStopAtInput } from './frame/use-stop-at-input';
export { AskAgainButton } from './layout/ask-again-button';
export { FlexGrowContainer, FormBody, FormScroll, FormSection, TitledRows } from './layout/containers';
export { Footer } from './layout/footer';
export { SaveButton } from './layout/save-button';
export { trimValue } from './layout/trim-value';
export { useWaitingLook } from './layout/use-waiting-look';
export { Reminders } from './reminders/reminders';
export { ValidatedInput } from './title/validated-input';
