import { omit } from 'es-toolkit';
import { getDefaultEventInterval } from '@/components/event-services';
import { type EventFormState, removeOrganizerFromAttendees, toStoredRange } from '@/components/form-model';
import { AttendeeRole, AttendeeStatus } from '@/config';
import { isSameEmail } from '@/foundation/text';

interface CopyingUser {
  email: string;
  name: string | null;
}

/** The original's alone. Whatever else it has is copied. */
const OWN_MEMBERS = [
  'uid',
  'recurrenceID',
  'recurrence',
  'tz',
  'hasConfrooms',
  'bookedRooms',
  'confrooms',
  'attendeesCanInvite',
  'hasMoreAttendees',
  'deletedAttendees',
  'eventSource',
  'inviteAttaches',
  'message',
  'note',
  'phone',
  'updatedAt',
  'access',
  'mlData',
  'specProject',
  'comment',
  'unansweredAttempts',
] as const satisfies readonly (keyof EventFormState)[];

/** A copy is a new event of the user's own: at the next free hour, not repeating, and nobody has answered it. */
export function copyEventToFormState(
  previous: EventFormState,
  copied: EventFormState,
  { email, name }: CopyingUser,
): EventFormState {
  const { fullDay } = copied;
  const { startDate, endDate } = getDefaultEventInterval({ fullDay });
  // In a colleague's calendar the colleague organizes the copy, and the user stays among the guests.
  const owner = copied.calendar.owner.email;
  const isShared = owner !== '' && !isSameEmail(owner, email);
  const attendees = removeOrganizerFromAttendees(copied.attendees, isShared ? '' : email).map((attendee) => ({
    ...omit(attendee, ['status', 'isReInvited', 'cursor']),
    isEditable: true,
  }));
  return {
    ...previous,
    ...omit(copied, OWN_MEMBERS),
    ...toStoredRange({ from: startDate, to: endDate, fullDay }),
    attendees,
    // With the organizer, as everywhere: one too few would hide a guest without a word.
    attendeesCount: attendees.length + 1,
    organizer: { email, name, role: AttendeeRole.REQUIRED, status: AttendeeStatus.ACCEPTED },
  };
}
