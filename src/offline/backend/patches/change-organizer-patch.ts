import { Access, AttendeeRole, AttendeeStatus } from '../api/enums';
import type { EventAttendeesEdge, PublicUser } from '../api/schema.generated';
import {
  OnlyOrganizerError,
  OrganizerNotAttendeeError,
  OrganizerRoleError,
  OrganizerStatusError,
} from '../errors/organizer-errors';
import type { EventRecord } from '../events/event-record';
import { isSharedCalendarEvent } from '../events/event-tests';
import { toOrganizer } from '../events/new-attendee';
import { appendAttendeePatch, attendeeStatusPatch } from './attendee-patches';
import { withAttendees } from './map-attendees';

/**
 * Hands the event over to an attendee who has agreed to come. The series tells whether they have: a time that was moved
 * since, or has other guests, goes with it.
 */
export function changeOrganizerPatch(newEmail: string, user: PublicUser) {
  const isNew = ({ email }: PublicUser) => email === newEmail;
  const invite = appendAttendeePatch({ attendee: { email: newEmail, role: AttendeeRole.REQUIRED } });
  const accept = attendeeStatusPatch({ status: AttendeeStatus.ACCEPTED }, { email: newEmail });
  const takeAlong = (record: EventRecord) => accept(record.attendees.some(isNew) ? record : invite(record));

  return (original: EventRecord): EventRecord => {
    const formerEmail = original.organizer.email;
    if (formerEmail !== user.email) throw new OnlyOrganizerError();
    const record = original.recurrenceKind === 'override' ? takeAlong(original) : original;
    const attendee = record.attendees.find(isNew);
    if (!attendee) throw new OrganizerNotAttendeeError(newEmail);
    if (attendee.role !== AttendeeRole.REQUIRED) throw new OrganizerRoleError(newEmail);
    if (attendee.status !== AttendeeStatus.ACCEPTED) throw new OrganizerStatusError(newEmail);

    const markOrganizer = (edge: EventAttendeesEdge): EventAttendeesEdge => {
      const { email } = edge.node;
      if (email !== newEmail && email !== formerEmail) return edge;
      return { ...edge, node: { ...edge.node, isOrganizer: email === newEmail } };
    };
    const isOrganizer = user.email === newEmail;
    // A guest changes only what is their own. What a shared calendar allows, it still does.
    const isGuest = !isOrganizer && !isSharedCalendarEvent(record);
    return {
      ...withAttendees(record, record.attendees, record.attendeesConnection.edges.map(markOrganizer)),
      organizer: toOrganizer(attendee),
      isOrganizer,
      access: isGuest ? Access.WRITE : record.access,
    };
  };
}
