import type { FormAttendee } from '@/components/form-model';
import type { Interval } from '@/foundation/dates';
import { createGlobalState, createGlobalStateSelector } from '@/foundation/state';

export interface AttendeesState {
  inputValue: string;
  /** Everybody but the organizer, in the order in which they were added. */
  selected: readonly FormAttendee[];
  /** E-mails, spelled as the event has them. */
  deleted: readonly string[];
  suggests: readonly Interval[];
  addedEmails: readonly string[];
  visibleBusyCount: number;
  freeBusyVisibleCount: number;
  searchedOriginal: readonly FormAttendee[];
  /** The search results that are not in the event yet. */
  searchedFiltered: readonly FormAttendee[];
  /** What they were found for. */
  searchedText: string;
  /** Nobody was found because nobody could be asked. */
  hasSearchFailed: boolean;
  isSuggestsShown: boolean;
  /** Null until the user is known. */
  organizer: FormAttendee | null;
  userEmail: string;
  /** With the organizer, and with those whose records have not been loaded. */
  attendeesCount: number;
  hasReInvitedAttendees: boolean;
}

export type AttendeesUpdate = Partial<AttendeesState> | null;

export const ATTENDEES_INITIAL_STATE: AttendeesState = {
  inputValue: '',
  selected: [],
  deleted: [],
  suggests: [],
  addedEmails: [],
  visibleBusyCount: 0,
  freeBusyVisibleCount: 0,
  searchedOriginal: [],
  searchedFiltered: [],
  searchedText: '',
  hasSearchFailed: false,
  isSuggestsShown: false,
  organizer: null,
  userEmail: '',
  attendeesCount: 1,
  hasReInvitedAttendees: false,
};

/** The people of the event whose form is open, or was open last. */
export const attendeesState = createGlobalState<AttendeesState>(
  'calendar/attendees',
  ATTENDEES_INITIAL_STATE,
);

function select<Value>(projection: (state: AttendeesState) => Value) {
  return createGlobalStateSelector(attendeesState, projection);
}

export const selectAttendeesInputValue = select((state) => state.inputValue);
export const selectSelectedAttendees = select((state) => state.selected);
/** @public */
export const selectDeletedAttendees = select((state) => state.deleted);
export const selectSearchedOriginal = select((state) => state.searchedOriginal);
/** @public */
export const selectSearchedFiltered = select((state) => state.searchedFiltered);
export const selectHasSearchFailed = select((state) => state.hasSearchFailed);
/** @public */
export const selectIsOrganizerBusyHidden = select((state) => state.organizer?.isFreeBusyVisible === false);
export const selectOrganizer = select((state) => state.organizer);
export const selectOrganizerEmail = select((state) => state.organizer?.email);
export const selectAttendeesCount = select((state) => state.attendeesCount);
/** @public */
export const selectFreeBusyVisibleCount = select((state) => state.freeBusyVisibleCount);
/** @public */
export const selectHasReInvitedAttendees = select((state) => state.hasReInvitedAttendees);
export const selectIsSuggestsShown = select((state) => state.isSuggestsShown);
export const selectVisibleBusyCount = select((state) => state.visibleBusyCount);
export const selectAttendeeSuggests = select((state) => state.suggests);
