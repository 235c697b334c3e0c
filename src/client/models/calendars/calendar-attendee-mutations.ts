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

/** The fields of a mutation that turn the old list into the new one. */
export function buildCalendarAttendeeMutations(
  uid: string,
  oldAttendees: readonly CalendarAccessEntry[] = [],
  newAttendees: readonly CalendarAccessEntry[] = [],
): CalendarAttendeeMutations {
  const oldAccess = new Map(oldAttendees.map(({ user, access }) => [user.email, access]));
  const newEmails = new Set(newAttendees.map(({ user }) => user.email));
  const deleted = oldAttendees.filter(({ user }) => !newEmails.has(user.email));
  const added = newAttendees.filter(({ user }) => !oldAccess.has(user.email));
  const changed = newAttendees.filter(({ user, access }) => (oldAccess.get(user.email) ?? access) !== access);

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
