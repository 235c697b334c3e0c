/*
 * Defines who has access to a calendar and turns such entries into the attendees that the picker
 * can draw. The owner has no flag of its own: it is the entry with FULL access.
 */
import type { CalendarAccessEntry } from '@/client/models';
import type { User } from '@/client/user';
import type { FormAttendee } from '@/components/form-model';
import { Access, AttendeeRole, AttendeeStatus } from '@/config';
import { avatarUrlBuilder } from '@/ui/avatars';
import { toKebabStatus } from '@/ui/text';

const AVATAR_SIZE_PX = 40;

export interface AccessEntry extends CalendarAccessEntry {
  /** Absent for somebody who has just been added. */
  status?: AttendeeStatus;
}

export function toOwnerEntry({ email, name }: Pick<User, 'email' | 'name'>): AccessEntry {
  return { user: { email, name }, access: Access.FULL, status: AttendeeStatus.ACCEPTED };
}

/**
 * The first entry with FULL access wins; without one the result is undefined and callers need a
 * fallback.
 */
export function getCalendarOwnerEmail(entries: readonly AccessEntry[]): string | undefined {
  return entries.find(({ access }) => access === Access.FULL)?.user.email;
}

/**
 * A missing name is replaced by the address for display but left out of the id. An entry without a
 * status becomes 'free'.
 */
export function accessEntriesToAttendees(entries: readonly AccessEntry[]): FormAttendee[] {
  return entries.map(({ user: { email, name }, access, status }) => ({
    email,
    name: name || email,
    role: AttendeeRole.REQUIRED,
    id: `${email}${name ?? ''}`,
    uniqueKey: `${email}-${email}`,
    status: status ? toKebabStatus(status) : 'free',
    avatar: avatarUrlBuilder.getUrl(email, AVATAR_SIZE_PX),
    isOrganizer: access === Access.FULL,
    isVirtual: false,
    isEditable: false,
    isFreeBusyVisible: true,
  }));
}
