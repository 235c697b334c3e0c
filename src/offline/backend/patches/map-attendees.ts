import type { Attendee, EventAttendeesEdge } from '../api/schema.generated';
import type { EventRecord } from '../events/event-record';

type AttendeeChange = <T extends Pick<Attendee, 'email' | 'role' | 'status'>>(attendee: T) => T;

/** An event holds its attendees twice, as a list and as pages; a change has to reach both. */
export function withAttendees(
  record: EventRecord,
  attendees: Attendee[],
  edges: EventAttendeesEdge[],
): EventRecord {
  const { attendeesConnection, attendeesCount } = record;
  return {
    ...record,
    attendees,
    attendeesConnection: { ...attendeesConnection, edges },
    // The list may be only the first of them.
    attendeesCount: attendeesCount + attendees.length - record.attendees.length,
  };
}

export function mapAttendees(record: EventRecord, change: AttendeeChange): EventRecord {
  const edges = record.attendeesConnection.edges.map((edge) => ({ ...edge, node: change(edge.node) }));
  return withAttendees(record, record.attendees.map(change), edges);
}
