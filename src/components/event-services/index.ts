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
export { readVerdict } from './event-changes/read-verdict';
export { sendPatiently } from './event-changes/send-patiently';
export { toUpdateOperation, type UpdateEventRequest } from './event-changes/to-update-operation';
export { updateEvent } from './event-changes/update-event';
export { useComplaintSpam } from './event-changes/use-complaint-spam';
export { useDeleteEvent } from './event-changes/use-delete-event';
export { withdrawAttempts, withdrawEvent } from './event-changes/withdraw-event';
export { fetchNewestTime } from './events/fetch-newest-time';
export { useEventQuery } from './events/use-event-query';
export { useEvents } from './events/use-events';
export {
  type KeepReaction,
  type Reaction,
  type ReactionOptions,
  useEventReaction,
} from './reactions/use-event-reaction';
export { useEventReactionErrorHandler } from './reactions/use-event-reaction-error-handler';
export { useRemindersCopy } from './reactions/use-reminders-copy';
