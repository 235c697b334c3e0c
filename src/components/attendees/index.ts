export { useContactsSearch } from './contacts/use-contacts-search';
export { AttendeesField } from './field/attendees-field';
export { useAttendeesStoreSync } from './field/use-attendees-store-sync';
export { FreeBusyToggleButton } from './free-busy/free-busy-buttons';
export type { FreeBusyEntry } from './free-busy/free-busy-entry';
export { useFreeBusyQuery } from './free-busy/use-free-busy-query';
export { useSendToAllAttendees } from './header/use-send-to-all-attendees';
export { useLoadAttendees } from './loading/use-load-attendees';
export { AttendeesFormField } from './picker/attendees-form-field';
export { AttendeesSelectContainer } from './picker/attendees-select-container';
export type { AttendeesSelectProps } from './picker/attendees-select-props';
export {
  createAttendee,
  deleteAttendee,
} from './store/attendees-actions';
export {
  selectAttendeesCount,
  selectSelectedAttendees,
} from './store/attendees-state';
export { FreeTimeRow } from './suggestions/free-time-row';
