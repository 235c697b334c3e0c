/*
 * Splits access entries into readers and writers and moves people between the two. State goes in
 * as two lists and comes out as new ones; the old lists are not changed. Joining them again is
 * left to the caller.
 */
import { Access, type AccessInput } from '@/config';
import { isSameEmail } from '@/foundation/text';
import type { AccessEntry } from './access-entries';

export interface AttendeesAccessState {
  attendeesRead: readonly AccessEntry[];
  /** With the owner. */
  attendeesWrite: readonly AccessEntry[];
}

export interface AttendeesAccessAction {
  type: `@attendeesAccess/${'ADD' | 'DELETE'}_${AccessInput}`;
  user: AccessEntry['user'];
}

/**
 * Whatever is not READ counts as write access, which is how the FULL entry of the owner lands
 * there.
 */
export function splitAttendeesByAccess(entries: readonly AccessEntry[]): AttendeesAccessState {
  return {
    attendeesRead: entries.filter(({ access }) => access === Access.READ),
    attendeesWrite: entries.filter(({ access }) => access !== Access.READ),
  };
}

/** To add somebody to one group is to take them out of the other. */
export function attendeesAccessReducer(
  state: AttendeesAccessState,
  { type, user }: AttendeesAccessAction,
): AttendeesAccessState {
  // Compares addresses, not objects, so a person picked from a search matches the stored entry.
  const isOther = (entry: AccessEntry) => !isSameEmail(entry.user.email, user.email);
  const attendeesRead = state.attendeesRead.filter(isOther);
  const attendeesWrite = state.attendeesWrite.filter(isOther);

  // Adding uses both filtered lists, so somebody already present is not doubled but goes to the
  // end, without the earlier status. Deleting uses one and keeps the other as it was.
  switch (type) {
    case '@attendeesAccess/ADD_READ':
      return { attendeesWrite, attendeesRead: [...attendeesRead, { user, access: Access.READ }] };
    case '@attendeesAccess/ADD_WRITE':
      return { attendeesRead, attendeesWrite: [...attendeesWrite, { user, access: Access.WRITE }] };
    case '@attendeesAccess/DELETE_READ':
      return { ...state, attendeesRead };
    case '@attendeesAccess/DELETE_WRITE':
      return { ...state, attendeesWrite };
  }
}
