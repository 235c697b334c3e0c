import { AttendeeRole, type AttendeeStatus } from '@/config';
import { isSameEmail } from '@/foundation/text';
import { avatarUrlBuilder } from '@/ui/avatars';
import { toKebabStatus } from '@/ui/text';

const AVATAR_SIZE_PX = 40;

export interface FormAttendee {
  email: string;
  /** Empty for somebody made from a bare address. */
  name: string;
  role: AttendeeRole;
  id: string;
  uniqueKey: string;
  avatar: string;
  /** Made on this device; the server does not know the attendee yet. */
  isVirtual: boolean;
  isOrganizer: boolean;
  /** The attendee's busy time counts in the search for a free slot. */
  isFreeBusyVisible: boolean;
  cursor?: string;
  /** The answer to the invitation, as in "needs-action", or "busy" or "free" at the form's time. */
  status?: string;
  /** Added during this edit. */
  isEditable?: boolean;
  isReInvited?: boolean;
}

export interface AttendeesConnection {
  edges: readonly {
    cursor: string;
    node: { user: { email: string; name: string | null }; role: AttendeeRole; status: AttendeeStatus };
  }[];
  pageInfo: { hasNextPage: boolean };
}

export function makeVirtualAttendee(
  {
    email,
    name,
    id,
    uniqueKey,
    status,
  }: Pick<FormAttendee, 'email' | 'name' | 'id' | 'uniqueKey' | 'status'>,
  cursor?: string,
): FormAttendee {
  return {
    email,
    name,
    id,
    uniqueKey,
    status,
    cursor,
    role: AttendeeRole.REQUIRED,
    avatar: avatarUrlBuilder.getUrl(email, AVATAR_SIZE_PX),
    isVirtual: true,
    isOrganizer: false,
    isFreeBusyVisible: true,
  };
}

export function virtualAttendeeFromEmail(
  { email, status }: Pick<FormAttendee, 'email' | 'status'>,
  cursor?: string,
): FormAttendee {
  return makeVirtualAttendee({ email, status, name: '', id: email, uniqueKey: `${email}-${email}` }, cursor);
}

export function attendeesFromConnection(
  { edges }: Pick<AttendeesConnection, 'edges'>,
  organizerEmail: string,
): FormAttendee[] {
  return edges.map(({ cursor, node: { user, role, status } }) => ({
    ...virtualAttendeeFromEmail({ email: user.email, status: toKebabStatus(status) }, cursor),
    name: user.name || user.email,
    role,
    isOrganizer: isSameEmail(user.email, organizerEmail),
    isVirtual: false,
    isFreeBusyVisible: role === AttendeeRole.REQUIRED,
  }));
}

/** Those whom a copy invites. Nobody, if the original has no guests: its organizer was not asked to it either. */
export function removeOrganizerFromAttendees(
  attendees: readonly FormAttendee[],
  organizerEmail: string,
): FormAttendee[] {
  if (attendees.every(({ isOrganizer }) => isOrganizer)) return [];
  return attendees
    .filter(({ email }) => !isSameEmail(email, organizerEmail))
    .map((attendee) => ({ ...attendee, isOrganizer: false }));
}
