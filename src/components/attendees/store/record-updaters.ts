import { omit } from 'es-toolkit';
import type { FormAttendee } from '@/components/form-model';
import { Access, type AttendeeRole } from '@/config';
import type { Interval } from '@/foundation/dates';
import { isSameEmail, normalizeEmail } from '@/foundation/text';
import { type FreeBusyEntry, toBusyIntervals } from '../free-busy/free-busy-entry';
import type { AttendeesState, AttendeesUpdate } from './attendees-state';
import { countVisibleBusy, isFreeBusyVisibleAttendee } from './list-updaters';

type Change = (attendee: FormAttendee) => FormAttendee;

function changeInEvent({ organizer, selected }: AttendeesState, change: Change) {
  return { organizer: organizer && change(organizer), selected: selected.map(change) };
}

function changeEverywhere(state: AttendeesState, change: Change) {
  return {
    ...changeInEvent(state, change),
    searchedOriginal: state.searchedOriginal.map(change),
    searchedFiltered: state.searchedFiltered.map(change),
  };
}

function onlyFor(email: string, change: Change): Change {
  return (attendee) => (isSameEmail(attendee.email, email) ? change(attendee) : attendee);
}

const dropStatus: Change = (attendee) => (attendee.status ? omit(attendee, ['status']) : attendee);

export function setRoleUpdater(
  state: AttendeesState,
  { attendee, newRole }: { attendee: FormAttendee; newRole: AttendeeRole },
): AttendeesUpdate {
  return changeInEvent(
    state,
    onlyFor(attendee.email, (record) => ({ ...record, role: newRole })),
  );
}

export function toggleVisibleUpdater(
  state: AttendeesState,
  { email, forceVisible }: { email: string; forceVisible?: boolean },
): AttendeesUpdate {
  const toggle: Change = (record) => ({
    ...record,
    isFreeBusyVisible: forceVisible ?? !record.isFreeBusyVisible,
  });
  const changed = changeEverywhere(state, onlyFor(email, toggle));
  return { ...changed, freeBusyVisibleCount: changed.selected.filter(isFreeBusyVisibleAttendee).length };
}

export function reInviteUpdater({ organizer, selected }: AttendeesState, email: string): AttendeesUpdate {
  const reInvite = onlyFor(email, (record) => ({ ...record, isReInvited: true, status: 'needs-action' }));
  return organizer && { selected: selected.map(reInvite), hasReInvitedAttendees: true };
}

export function resetStatusUpdater(state: AttendeesState): AttendeesUpdate {
  return changeEverywhere(state, dropStatus);
}

export interface FreeBusyOutcome {
  freeBusy: readonly FreeBusyEntry[];
  eventInterval: Interval;
  access: Access;
}

/** An answer to the invitation is never replaced. Somebody of whom nothing is known is not called free. */
export function freeBusyUpdater(
  state: AttendeesState,
  { freeBusy, eventInterval, access }: FreeBusyOutcome,
): AttendeesUpdate {
  const entries = new Map(freeBusy.map((entry) => [normalizeEmail(entry.email), entry]));
  const statusFromFreeBusy = (entry: FreeBusyEntry) =>
    toBusyIntervals([entry]).some(({ from, to }) => from < eventInterval.to && eventInterval.from < to)
      ? 'busy'
      : 'free';

  const { organizer, selected } = changeInEvent(state, (attendee) => {
    if (attendee.status && attendee.status !== 'busy' && attendee.status !== 'free') return attendee;
    const entry = entries.get(normalizeEmail(attendee.email));
    return entry ? { ...attendee, status: statusFromFreeBusy(entry) } : dropStatus(attendee);
  });
  if (!organizer) return null;

  const visibleBusyCount = countVisibleBusy(selected, organizer);
  const mayMove = isSameEmail(organizer.email, state.userEmail) || access !== Access.READ;
  return {
    organizer,
    selected,
    visibleBusyCount,
    isSuggestsShown: mayMove && selected.length > 0 && visibleBusyCount > 0,
  };
}
