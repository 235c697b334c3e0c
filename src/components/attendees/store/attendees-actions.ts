import { type FormAttendee, makeVirtualAttendee, virtualAttendeeFromEmail } from '@/components/form-model';
import type { Interval } from '@/foundation/dates';
import { createGlobalAction, defineActionsOf } from '@/foundation/state';
import { attendeeSearchSource } from '../contacts/attendee-search-source';
import type { ContactQuery } from '../contacts/contact-sources';
import { ATTENDEES_INITIAL_STATE, attendeesState } from './attendees-state';
import {
  addAttendeeUpdater,
  deleteAllUpdater,
  deleteAttendeeUpdater,
  type EventPeople,
  filterSearchedAttendees,
  followEventUpdater,
  makeOrganizer,
  setAttendeesUpdater,
  setOwnerUpdater,
} from './list-updaters';
import {
  freeBusyUpdater,
  reInviteUpdater,
  resetStatusUpdater,
  setRoleUpdater,
  toggleVisibleUpdater,
} from './record-updaters';

const defineAction = defineActionsOf(attendeesState);

export const createAttendee = defineAction(
  'createAttendee',
  (state, person: Pick<FormAttendee, 'email' | 'status'>) =>
    addAttendeeUpdater(state, [virtualAttendeeFromEmail(person)]),
  'pending',
);

export const createAttendees = defineAction(
  'createAttendees',
  (state, emails: readonly string[]) =>
    addAttendeeUpdater(
      state,
      emails.map((email) => virtualAttendeeFromEmail({ email })),
    ),
  'pending',
);

export const selectAttendee = defineAction('selectAttendee', (state, attendee: FormAttendee) =>
  addAttendeeUpdater(state, [attendee]),
);

export const deleteAttendee = defineAction(
  'deleteAttendee',
  (state, attendees: FormAttendee | readonly FormAttendee[]) =>
    deleteAttendeeUpdater(state, [attendees].flat()),
);

/** @public */
export const deleteAllAttendees = defineAction<void>('deleteAllAttendees', deleteAllUpdater);
/** @public */
export const setAttendees = defineAction('setAttendees', setAttendeesUpdater);
export const followEventAttendees = defineAction('followEventAttendees', followEventUpdater, 'pending');

/** @public */
export const setSelected = defineAction('setSelected', (state, selected: readonly FormAttendee[] = []) => ({
  selected,
  searchedFiltered: filterSearchedAttendees(state.organizer, selected, state.searchedFiltered),
}));

/** @public */
export const setAttendeesCount = defineAction('setAttendeesCount', (_state, attendeesCount: number) => ({
  attendeesCount,
}));

export const setUserAndCalendarReducer = defineAction('setUserAndCalendarReducer', setOwnerUpdater);
export const setAttendeeRole = defineAction('setAttendeeRole', setRoleUpdater);
export const toggleFreeBusyVisible = defineAction('toggleFreeBusyVisible', toggleVisibleUpdater);
/** @public */
export const reInviteAttendee = defineAction('reInviteAttendee', reInviteUpdater);
export const setInputValue = defineAction(
  'setInputValue',
  (_state, inputValue: string) => ({ inputValue }),
  'pending',
);
export const fetchFreeBusySuccess = defineAction('fetchFreeBusySuccess', freeBusyUpdater);
export const setSuggests = defineAction('setSuggests', (_state, suggests: readonly Interval[]) => ({
  suggests,
}));
export const resetAttendeeStatus = defineAction<void>('resetAttendeeStatus', resetStatusUpdater, 'pending');
/** @public */
export const resetDeletedAttendees = defineAction('resetDeletedAttendees', () => ({ deleted: [] }));
export const reset = defineAction('reset', () => ATTENDEES_INITIAL_STATE);

interface OpenedForm extends EventPeople {
  deletedAttendees: readonly string[];
}

/** Nothing of the form that was open before stays, not even for one frame. */
export const openFormAttendees = defineAction(
  'openFormAttendees',
  (_state, { attendees, attendeesCount, deletedAttendees, organizer }: OpenedForm) => {
    const blank = { ...ATTENDEES_INITIAL_STATE, organizer: organizer ? makeOrganizer(organizer) : null };
    return { ...blank, ...setAttendeesUpdater(blank, attendees), attendeesCount, deleted: deletedAttendees };
  },
  'pending',
);

export const searchAttendees = createGlobalAction(
  `${attendeesState.name}/searchAttendees`,
  async (query: ContactQuery) => {
    const contacts = await attendeeSearchSource.search(query).catch(() => null);
    return {
      attendees: (contacts ?? []).map((contact) => makeVirtualAttendee(contact)),
      hasSearchFailed: !contacts,
    };
  },
);

let lastSearch: string | undefined;
searchAttendees.pending.subscribe(({ meta }) => {
  lastSearch = meta.uid;
});
searchAttendees.fulfilled.subscribe(({ meta, payload: { attendees, hasSearchFailed } }) => {
  // A late answer would put other people under the finger.
  if (meta.uid !== lastSearch) return;
  attendeesState.set(({ organizer, selected }) => ({
    searchedOriginal: attendees,
    searchedFiltered: filterSearchedAttendees(organizer, selected, attendees),
    searchedText: meta.arg.text ?? '',
    hasSearchFailed,
  }));
});
