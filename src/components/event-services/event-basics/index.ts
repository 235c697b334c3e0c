export {
  isFullEventObject,
  isOnlyAttendeeDeclined,
  isOwnEvent,
  isTaskCalendarEvent,
  withoutOrganizer,
  withoutTaskEvents,
} from './event-filters';
export { castIntervalToZone, getDefaultEventInterval } from './event-interval';
export { NEW_EVENT_TEMPLATE, VIRTUAL_EVENT_TEMPLATE, VIRTUAL_EVENT_UID } from './event-templates';
export { getCreateContentKey } from './get-create-content-key';
