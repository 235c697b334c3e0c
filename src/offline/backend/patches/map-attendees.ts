import type { Attendee } from '../api/schema.generated';
import type { EventRecord } from '../events/event-record';

type AttendeeChange = <T extends Pick<Attendee, 'email' | 'role' | 'status'>>(attendee: T) => T;

/** An event holds its attendees twice, as a list and as pages; a change has to reach both. */
export function mapAttendees(record: EventRecord, change: AttendeeChange): EventRecord {
  const { attendees, attendeesConnection } = record;
  return {
    ...record,
    attendees: attendees.map(change),
    attendeesConnection: {
      ...attendeesConnection,
      edges: attendeesConnection.edges.map((edge) => ({ ...edge, node: change(edge.node) })),
    },
  };
}
