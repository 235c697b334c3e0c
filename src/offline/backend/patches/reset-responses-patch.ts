import { AttendeeStatus } from '../api/enums';
import type { EventRecord } from '../events/event-record';
import { isSharedCalendarEvent } from '../events/event-tests';
import { mapAttendees } from './map-attendees';

/** Asks everybody but the organizer again: what they agreed to is no longer what will happen. */
export function resetResponsesPatch(record: EventRecord): EventRecord {
  const isOwnAnswerKept = isSharedCalendarEvent(record) || record.isOrganizer;
  return {
    ...mapAttendees(record, (attendee) =>
      attendee.email === record.organizer.email
        ? attendee
        : { ...attendee, status: AttendeeStatus.NEEDS_ACTION },
    ),
    status: isOwnAnswerKept ? record.status : AttendeeStatus.NEEDS_ACTION,
  };
}
