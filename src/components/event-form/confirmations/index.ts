export type { EventUpdate, EventUpdateInput } from './event-update';
export { useAskForCalendars } from './use-ask-for-calendars';
export type { DeleteEventHandler } from './use-delete-event-confirmation';
export { type DeletionRoads, useDeleteEventFromForm } from './use-delete-event-from-form';
export { useSlowNetworkSubmit } from './use-slow-network-submit';
export { useUpdateEventConfirmation } from './use-update-event-confirmation';
