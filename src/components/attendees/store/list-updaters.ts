import { type FormAttendee, virtualAttendeeFromEmail } from '@/components/form-model';
import type { AttendeeRole } from '@/config';
import { isSameEmail, normalizeEmail, toEmailSet, uniqueByEmail } from '@/foundation/text';
import type { AttendeesState, AttendeesUpdate } from './attendees-state';

function isAttendeeSelected({ email }: { email: string }, normalEmails: ReadonlySet<string>): boolean {
  return normalEmails.has(normalizeEmail(email));
}

export function isFreeBusyVisibleAttendee({ isFreeBusyVisible }: FormAttendee): boolean {
  return isFreeBusyVisible;
}

/** The organizer always counts. */
export function countVisibleBusy(selected: readonly FormAttendee[], organizer: FormAttendee | null): number {
  const busy = selected.filter(({ isFreeBusyVisible, status }) => isFreeBusyVisible && status === 'busy');
  return busy.length + (organizer?.status === 'busy' ? 1 : 0);
}

export function filterSearchedAttendees(
  organizer: FormAttendee | null,
  selected: readonly FormAttendee[],
  searched: readonly FormAttendee[],
): readonly FormAttendee[] {
  if (!organizer || searched.length === 0) return searched;
  const taken = toEmailSet([organizer, ...selected]);
  return searched.filter((attendee) => !isAttendeeSelected(attendee, taken));
}

/** The people of the event, with all that follows from them. */
function withPeople(state: AttendeesState, selected: readonly FormAttendee[], organizer = state.organizer) {
  return {
    organizer,
    selected,
    addedEmails: selected.map(({ email }) => email),
    visibleBusyCount: countVisibleBusy(selected, organizer),
    freeBusyVisibleCount: selected.filter(isFreeBusyVisibleAttendee).length,
    searchedFiltered: filterSearchedAttendees(organizer, selected, state.searchedOriginal),
  };
}

/** Takes many at once: adding a pasted list one by one would cost the square of its length. */
export function addAttendeeUpdater(
  state: AttendeesState,
  attendees: readonly FormAttendee[],
): AttendeesUpdate {
  const asked = toEmailSet(attendees);
  const deleted = state.deleted.filter((email) => !asked.has(normalizeEmail(email)));
  // A guest may be entered before anybody knows who organises the event.
  const taken = new Set([state.organizer?.email ?? '', ...state.addedEmails].map(normalizeEmail));
  const found = new Map(
    uniqueByEmail(state.searchedOriginal).map((each) => [normalizeEmail(each.email), each]),
  );
  // Somebody who comes back keeps the old spelling, or a save would take them for a second person.
  const spellings = new Map(state.deleted.map((email) => [normalizeEmail(email), email]));
  const added = uniqueByEmail(attendees)
    .filter((attendee) => !isAttendeeSelected(attendee, taken))
    .map((attendee) => {
      const address = normalizeEmail(attendee.email);
      // Two people may share an address: whoever was chosen by name keeps it.
      const record = (!attendee.name && found.get(address)) || attendee;
      return {
        ...record,
        email: spellings.get(address) ?? record.email,
        status: attendee.status,
        isEditable: true,
      };
    });
  if (added.length === 0) return { deleted };

  return {
    ...withPeople(state, [...state.selected, ...added]),
    deleted,
    attendeesCount: state.attendeesCount + added.length,
  };
}

export function deleteAttendeeUpdater(
  state: AttendeesState,
  attendees: readonly FormAttendee[],
): AttendeesUpdate {
  const leaving = toEmailSet(attendees);
  const removed = state.selected.filter((attendee) => isAttendeeSelected(attendee, leaving));
  if (removed.length === 0) return null;
  const selected = state.selected.filter((attendee) => !isAttendeeSelected(attendee, leaving));
  return {
    ...withPeople(state, selected),
    deleted: [...new Set([...state.deleted, ...removed.map(({ email }) => email)])],
    attendeesCount: state.attendeesCount - removed.length,
  };
}

export function deleteAllUpdater(state: AttendeesState): AttendeesUpdate {
  return {
    ...deleteAttendeeUpdater(state, state.selected),
    searchedFiltered: [],
    addedEmails: [],
    attendeesCount: 1,
    visibleBusyCount: 0,
  };
}

export function setAttendeesUpdater(state: AttendeesState, attendees: readonly FormAttendee[]) {
  const organizer = attendees.filter(({ isOrganizer }) => isOrganizer).pop() ?? state.organizer;
  const selected = attendees.filter(({ isOrganizer }) => !isOrganizer);
  return {
    ...withPeople(state, selected, organizer),
    addedEmails: attendees.map(({ email }) => email),
    inputValue: '',
  };
}

export interface Person {
  email: string;
  name?: string | null;
  role?: AttendeeRole | null;
}

export function makeOrganizer({ email, name, role }: Person, status?: string): FormAttendee {
  const record = virtualAttendeeFromEmail({ email, status });
  return { ...record, name: name ?? '', role: role ?? record.role, isOrganizer: true };
}

export interface EventPeople {
  attendees: readonly FormAttendee[];
  attendeesCount: number;
  /** Counts where the list has none. */
  organizer?: Person;
}

export interface FollowedPeople extends EventPeople {
  deletedAttendees: readonly string[];
  /** Those whose answers are for the hour that the form shows. */
  answered: readonly FormAttendee[];
}

/**
 * The event has changed under its open form, which knows what the person has done to its people. Who is busy at the shown
 * hour is known here alone.
 */
export function followEventUpdater(
  state: AttendeesState,
  { attendees, attendeesCount, deletedAttendees, organizer, answered }: FollowedPeople,
): AttendeesUpdate {
  const known = [...answered, ...state.selected, ...(state.organizer ? [state.organizer] : [])];
  const statuses = new Map(known.reverse().map(({ email, status }) => [normalizeEmail(email), status]));
  const getStatus = ({ email }: Person) => statuses.get(normalizeEmail(email));
  return {
    ...setAttendeesUpdater(
      { ...state, organizer: organizer ? makeOrganizer(organizer, getStatus(organizer)) : state.organizer },
      attendees.map((attendee) => ({ ...attendee, status: getStatus(attendee) })),
    ),
    inputValue: state.inputValue,
    deleted: deletedAttendees,
    attendeesCount,
  };
}

/** A guest organises the event while their calendar is chosen, marked as editable, and then is a guest again. */
export function setOwnerUpdater(
  state: AttendeesState,
  { owner, userEmail }: { owner: Person; userEmail: string },
): AttendeesUpdate {
  const guests = state.selected.filter(({ isOrganizer }) => !isOrganizer);
  if (state.organizer?.isEditable) guests.push({ ...state.organizer, isOrganizer: false });
  const selected = guests.filter(({ email }) => !isSameEmail(email, owner.email));
  const former = [state.organizer, ...state.selected].find((each) => isSameEmail(each?.email, owner.email));
  return {
    ...withPeople(state, selected, {
      ...makeOrganizer(owner, former?.status),
      isEditable: selected.length < guests.length,
    }),
    attendeesCount: Math.max(
      selected.length + 1,
      state.attendeesCount + selected.length - state.selected.length,
    ),
    userEmail,
  };
}
