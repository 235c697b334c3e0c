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
  // The attendees field adds the organizer by itself: to an empty list, and to the guests of a copied event.
  if (before.length === 0 && after.length === 1) return false;
  const isOrganized = before.some(({ isOrganizer }) => isOrganizer);
  const people = isOrganized ? after : after.filter(({ isOrganizer }) => !isOrganizer);
  if (before.length !== people.length) return true;
  const roles = new Map(before.map(({ email, role }) => [email, role]));
  return people.some(({ email, role }) => roles.get(email) !== role);
}

export function areConfroomsChanged(before?: readonly string[], after?: readonly string[]): boolean {
  return CONFROOMS_USING_CALENDAR_FORM && !isEqual(before && [...before].sort(), after && [...after].sort());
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
