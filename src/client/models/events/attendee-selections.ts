/*
 * Writes the parts of a GraphQL mutation that bring an event's attendees from their initial state
 * to the edited one. The lists are compared by email, a missing role counting as REQUIRED, and the
 * differences become aliased fields joined into one text. The values stand in the text as
 * literals, but the event is named by $uri, so whoever uses a text that is not empty has to
 * declare that variable.
 */
import { AttendeeRole, type RecurrenceRange } from '@/config';
import { toEnumLiteral, toStringLiteral } from '../graphql-literals';
import { EventUpdateOp } from './event-update-op';

export interface AttendeeWithRole {
  email: string;
  role?: AttendeeRole | null;
}

type Range = RecurrenceRange | null | undefined;

/** One field for each attendee who was added, got another role, was removed or is invited again. */
export function buildAttendeeSelections(
  attendees: readonly AttendeeWithRole[] = [],
  deletedEmails: readonly string[] = [],
  initialAttendees: readonly AttendeeWithRole[] = [],
  reInvitedEmails: readonly string[] = [],
  range?: Range,
): string {
  // Doubles as the list of who was there before: has() tells added from changed, even for somebody
  // without a role.
  const initialRoles = new Map(initialAttendees.map((attendee) => [attendee.email, getRole(attendee)]));
  const emails = new Set(attendees.map(({ email }) => email));
  const added = attendees.filter(({ email }) => !initialRoles.has(email));
  // From no role to REQUIRED is no change, as both sides go through getRole.
  const changed = attendees.filter(
    (attendee) => initialRoles.has(attendee.email) && initialRoles.get(attendee.email) !== getRole(attendee),
  );
  // Missing from the list is not enough: the form may hold only the first page of attendees.
  const removed = initialAttendees.filter(({ email }) => !emails.has(email) && deletedEmails.includes(email));

  // The index starts at 0 for each operation, which is enough: the alias begins with the
  // operation's name, as in appendAttendee0 and updateAttendee0.
  const write = (operation: EventUpdateOp, inputs: string[]) =>
    inputs.map((input, index) => writeField(operation, index, input, range));
  // With nothing to write the join gives an empty text, which the caller takes as no selection at
  // all.
  return [
    ...write(
      EventUpdateOp.AppendAttendee,
      added.map((attendee) => `{ attendee: ${writeAttendee(attendee)} }`),
    ),
    ...write(EventUpdateOp.UpdateAttendee, changed.map(writeAttendee)),
    ...write(
      EventUpdateOp.DeleteAttendee,
      removed.map(({ email }) => `{ attendee: ${toStringLiteral(email)} }`),
    ),
    ...write(
      EventUpdateOp.ReInviteAttendee,
      reInvitedEmails.map((email) => `{ attendee: { email: ${toStringLiteral(email)} } }`),
    ),
  ].join(', ');
}

/** Empty unless the organizer's role has changed. */
export function buildOrganizerRoleSelection(
  organizer: AttendeeWithRole | null | undefined,
  initialOrganizer: AttendeeWithRole | null | undefined,
  range: Range,
): string {
  if (!organizer || !initialOrganizer || getRole(organizer) === getRole(initialOrganizer)) return '';
  // A word in place of an index keeps this alias apart from updateAttendee0 and its like in the
  // same mutation.
  return writeField(EventUpdateOp.UpdateAttendee, 'organizerRole', writeAttendee(organizer), range);
}

function getRole({ role }: AttendeeWithRole): AttendeeRole {
  return role ?? AttendeeRole.REQUIRED;
}

function writeAttendee(attendee: AttendeeWithRole): string {
  return `{ email: ${toStringLiteral(attendee.email)}, role: ${toEnumLiteral(getRole(attendee))} }`;
}

/**
 * GraphQL does not merge fields of one response name with different arguments, hence an alias for
 * each. Without a range the argument is left out, not sent as null.
 */
function writeField(operation: EventUpdateOp, suffix: number | string, input: string, range: Range): string {
  const rangeArgument = range ? `, recurrenceRange: ${toEnumLiteral(range)}` : '';
  return `${operation}${suffix}: ${operation}(uri: $uri, input: ${input}${rangeArgument}) { email name role status }`;
}
