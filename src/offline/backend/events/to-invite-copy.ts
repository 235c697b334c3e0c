import { Access, AttendeeStatus } from '../api/enums';
import type { Calendar } from '../api/schema.generated';
import { withEventKeys } from './event-keys';
import type { EventRecord } from './event-record';

/** The invitation that an event of somebody else's calendar leaves in the user's own. */
export function toInviteCopy(event: EventRecord, defaultCalendar: Calendar): EventRecord {
  const { uid, type, reminders } = defaultCalendar;
  return {
    ...withEventKeys({ ...event, calendar: { uid, type } }),
    isOrganizer: false,
    status: AttendeeStatus.NEEDS_ACTION,
    access: Access.WRITE,
    reminders: reminders ?? [],
    color: '',
    suggestsEventTime: [],
    timeReserved: true,
  };
}
