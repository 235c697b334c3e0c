/*
 * Builds the shapes in which an event holds its people: a flat attendee, an edge with a node, and
 * the organizer. The edge starts from the flat attendee, so both agree on the name, and the links
 * are derived from the email.
 */
import { defaultHosts } from '@/config/default-addresses';
import { AttendeeRole, AttendeeStatus } from '../api/enums';
import type { Attendee, EventAttendee, EventAttendeesEdge, PublicUser } from '../api/schema.generated';

interface NewAttendee {
  email: string;
  name?: string | null;
  role: AttendeeRole;
  status: AttendeeStatus;
}

/**
 * The avatar address ends with the email, so it is encoded there: a+b becomes a%2Bb.
 */
export function toAttendeeLinks(email: string) {
  return {
    mailToLink: `mailto:${email}`,
    avatar: `${defaultHosts['avatar-url']}${encodeURIComponent(email)}`,
  };
}

/**
 * A null, missing or empty name becomes an empty string.
 */
export function toAttendee({ email, name, role, status }: NewAttendee): Attendee {
  return { email, name: name || '', role, status };
}

/** The same person as an edge of the event's attendee pages. */
export function toAttendeeEdge(attendee: NewAttendee, isOrganizer: boolean): EventAttendeesEdge {
  const { email, name, role, status } = toAttendee(attendee);
  const node = { email, name, user: { email, name }, role, status, isOrganizer, ...toAttendeeLinks(email) };
  return { cursor: '', node };
}

/** Whoever leads an event has agreed to come. */
export function toOrganizer({ email, name }: PublicUser): EventAttendee {
  return {
    email,
    name,
    user: { email, name },
    role: AttendeeRole.REQUIRED,
    status: AttendeeStatus.ACCEPTED,
    isOrganizer: true,
    ...toAttendeeLinks(email),
  };
}
