import { AttendeeRole, AttendeeStatus } from '../api/enums';
import type { EventAttendeesEdge, PublicUser } from '../api/schema.generated';
import {
  OnlyOrganizerError,
  OrganizerNotAttendeeError,
  OrganizerRoleError,
  OrganizerStatusError,
} from '../errors/organizer-errors';
import type { EventRecord } from '../events/event-record';
import { toOrganizer } from '../events/new-attendee';
import { withAttendees } from './map-attendees';

/** Hands the event over to an attendee who has agreed to come. */
export function changeOrganizerPatch(newEmail: string, user: PublicUser) {
  return (record: EventRecord): EventRecord => {
    const formerEmail = record.organizer.email;
    if (formerEmail !== user.email) throw new OnlyOrganizerError();
    const attendee = record.attendees.find(({ email }) => email === newEmail);
    if (!attendee) throw new OrganizerNotAttendeeError(newEmail);
    if (attendee.role !== AttendeeRole.REQUIRED) throw new OrganizerRoleError(newEmail);
    if (attendee.status !== AttendeeStatus.ACCEPTED) throw new OrganizerStatusError(newEmail);

    const markOrganizer = (edge: EventAttendeesEdge): EventAttendeesEdge => {
      const { email } = edge.node;
      if (email !== newEmail && email !== formerEmail) return edge;
      return { ...edge, node: { ...edge.node, isOrganizer: email === newEmail } };
    };
    return {
      ...withAttendees(record, record.attendees, record.attendeesConnection.edges.map(markOrganizer)),
      organizer: toOrganizer(attendee),
      isOrganizer: user.email === newEmail,
    };
  };
}
