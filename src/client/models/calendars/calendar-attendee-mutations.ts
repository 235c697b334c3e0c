import { normalizeEmail } from '@/foundation/text';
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

const toAccess = (entries: readonly CalendarAccessEntry[]) =>
  new Map(entries.map(({ user, access }) => [normalizeEmail(user.email), access]));

/**
 * The old list of a save. The known one may be out of date, by another device or by an earlier attempt: where the edit
 * concerns people, it holds those whom the server has `stored`. To add somebody again would be to ask them again.
 */
export function toCurrentAttendees(
  stored: readonly CalendarAccessEntry[],
  oldLists: readonly (readonly CalendarAccessEntry[])[],
  newAttendees: readonly CalendarAccessEntry[],
): CalendarAccessEntry[] {
  const wanted = toAccess(newAttendees);
  const known = oldLists.map(toAccess);
  const isConcerned = ({ user }: CalendarAccessEntry) => {
    const email = normalizeEmail(user.email);
    return known.some((old) => old.get(email) !== wanted.get(email));
  };
  return [...newAttendees.filter((entry) => !isConcerned(entry)), ...stored.filter(isConcerned)];
}

/** The fields of a mutation that turn the old list into the new one. */
export function buildCalendarAttendeeMutations(
  uid: string,
  oldAttendees: readonly CalendarAccessEntry[] = [],
  newAttendees: readonly CalendarAccessEntry[] = [],
): CalendarAttendeeMutations {
  const before = toAccess(oldAttendees);
  const wanted = toAccess(newAttendees);
  const deleted = oldAttendees.filter(({ user }) => !wanted.has(normalizeEmail(user.email)));
  const added = newAttendees.filter(({ user }) => !before.has(normalizeEmail(user.email)));
  const changed = oldAttendees.flatMap(({ user, access: oldAccess }) => {
    const access = wanted.get(normalizeEmail(user.email)) ?? oldAccess;
    return access === oldAccess ? [] : [{ user, access }];
  });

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
