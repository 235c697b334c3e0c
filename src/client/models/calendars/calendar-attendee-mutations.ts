import { uniqBy } from 'es-toolkit';
import { toEnumLiteral, toStringLiteral } from '../graphql-literals';
import type { CalendarAttendee } from './calendar';

export type CalendarAccessEntry = Pick<CalendarAttendee, 'user' | 'access'>;

interface CalendarAttendeeMutations {
  deleteMutations: string[];
  addMutations: string[];
  changeMutations: string[];
  /** In the order of `addMutations`. */
  attendeesToAdd: CalendarAccessEntry[];
}

/** The attendee's position follows. */
export const ADD_ATTENDEE_ALIAS = 'addAttendee';

/** The fields of a mutation that turn the old list into the new one, whichever of several the old one is. */
export function buildCalendarAttendeeMutations(
  uid: string,
  oldLists: readonly (readonly CalendarAccessEntry[])[],
  newAttendees: readonly CalendarAccessEntry[] = [],
): CalendarAttendeeMutations {
  const oldAccess = oldLists.map((list) => new Map(list.map(({ user, access }) => [user.email, access])));
  const newEmails = new Set(newAttendees.map(({ user }) => user.email));
  const deleted = uniqBy(oldLists.flat(), ({ user }) => user.email).filter(
    ({ user }) => !newEmails.has(user.email),
  );
  const added = newAttendees.filter(({ user }) => oldAccess.some((old) => !old.has(user.email)));
  const changed = newAttendees.filter(({ user, access }) =>
    oldAccess.some((old) => (old.get(user.email) ?? access) !== access),
  );

  const write = (alias: string, field: string, attendees: string[]) =>
    attendees.map(
      (attendee, index) =>
        `${alias}${index}: ${field}(uid: ${toStringLiteral(uid)}, attendee: ${attendee}) { user { email } }`,
    );
  return {
    deleteMutations: write(
      'deleteAttendee',
      'deleteCalendarAttendee',
      deleted.map(({ user }) => toStringLiteral(user.email)),
    ),
    addMutations: write(ADD_ATTENDEE_ALIAS, 'appendCalendarAttendee', added.map(writeAttendee)),
    changeMutations: write('changeAttendee', 'changeCalendarAttendee', changed.map(writeAttendee)),
    attendeesToAdd: added,
  };
}

function writeAttendee({ user, access }: CalendarAccessEntry): string {
  return `{ email: ${toStringLiteral(user.email)}, access: ${toEnumLiteral(access)} }`;
}
