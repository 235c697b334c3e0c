import { omit, pick } from 'es-toolkit';
import {
  type EventFormField,
  type EventFormState,
  getChangedFormFields,
  removeOrganizerFromAttendees,
  toStoredRange,
} from '@/components/form-model';
import { getDefaultEventInterval } from '@/components/services';
import { AttendeeRole, AttendeeStatus } from '@/config';

interface CopyingUser {
  email: string;
  name: string | null;
}

type StateKey = keyof EventFormState;

const TIME: readonly StateKey[] = ['from', 'to', 'fullDay'];

/** What a copy writes, under the field by which the user changes it. */
const copiedKeys: Partial<Record<EventFormField, readonly StateKey[]>> = {
  from: TIME,
  to: TIME,
  fullDay: TIME,
  title: ['title'],
  description: ['description'],
  calendar: ['calendar'],
  location: ['location'],
  call: ['call', 'callStage'],
  attaches: ['attaches'],
  color: ['color'],
  reminder: ['reminders'],
  attendees: ['attendees', 'attendeesCount', 'deletedAttendees', 'hasMoreAttendees'],
  organizerRole: ['organizer'],
};

const allCopiedKeys = Object.values(copiedKeys).flat();

/** A copy is a new event of the user's own: at the next free hour, not repeating, and nobody has answered it. */
export function copyEventToFormState(
  previous: EventFormState,
  copied: EventFormState,
  { email, name }: CopyingUser,
): EventFormState {
  const { fullDay } = copied;
  const { startDate, endDate } = getDefaultEventInterval({ fullDay });
  const attendees = removeOrganizerFromAttendees(copied.attendees, email).map((attendee) => ({
    ...omit(attendee, ['status', 'isReInvited', 'cursor']),
    isEditable: true,
  }));
  return {
    ...previous,
    ...pick(copied, allCopiedKeys),
    ...toStoredRange({ from: startDate, to: endDate, fullDay }),
    attendees,
    // With the organizer, as everywhere: one too few would hide a guest without a word.
    attendeesCount: attendees.length + 1,
    organizer: { email, name, role: AttendeeRole.REQUIRED, status: AttendeeStatus.ACCEPTED },
  };
}

/** The copied event may arrive after the user has begun: what they changed since `initial` stays theirs. */
export function copyUnderEdits(
  initial: EventFormState,
  current: EventFormState,
  copy: EventFormState,
): EventFormState {
  const editedKeys = getChangedFormFields(initial, current).flatMap((field) => copiedKeys[field] ?? []);
  return { ...current, ...pick(copy, allCopiedKeys), ...pick(current, editedKeys) };
}
