import isEqual from 'fast-deep-equal';
import { CONFROOMS_USING_CALENDAR_FORM } from '@/config/constants';
import type { FormAttendee } from '../form-attendee';
import type { Reminder } from '../reminders/reminder';

type ComparedAttendee = Pick<FormAttendee, 'email' | 'role' | 'isReInvited' | 'isOrganizer'>;

export function areAttendeesChanged(
  before: readonly ComparedAttendee[],
  after: readonly ComparedAttendee[],
): boolean {
  if (after.some(({ isReInvited }) => isReInvited)) return true;
  // The one who appears in an empty list is the organizer, whom the attendees field adds by itself.
  if (before.length === 0 && after.length === 1) return false;
  // To the guests of a copy, too.
  const isOrganized = before.some(({ isOrganizer }) => isOrganizer);
  const people = isOrganized ? after : after.filter(({ isOrganizer }) => !isOrganizer);
  if (before.length !== people.length) return true;
  const roles = new Map(before.map(({ email, role }) => [email, role]));
  return people.some(({ email, role }) => roles.get(email) !== role);
}

export function areConfroomsChanged(before?: readonly string[], after?: readonly string[]): boolean {
  return CONFROOMS_USING_CALENDAR_FORM && !isEqual(before, after);
}

/** Their order does not matter; a reminder that stands twice counts twice. */
export function areRemindersChanged(
  before: readonly Reminder[] = [],
  after: readonly Reminder[] = [],
): boolean {
  const toKeys = (reminders: readonly Reminder[]) =>
    reminders.map(({ type, interval }) => `${type}:${interval}`).sort();
  return !isEqual(toKeys(before), toKeys(after));
}

export function isTextChanged(before?: string | null, after?: string | null): boolean {
  return (before ?? '') !== (after ?? '');
}
