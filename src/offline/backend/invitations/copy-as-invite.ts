/*
 * Copies the records that a range selects into the user's calendar, as invitations still to be
 * answered. The range is settled first, then the records are read, and their copies go to the
 * transaction in one put. A missing single record throws before that put, so nothing is written
 * for it.
 */
import { Access, AttendeeStatus, RecurrenceRange } from '../api/enums';
import type { Calendar } from '../api/schema.generated';
import { chooseRange } from '../editing/choose-range';
import type { EventTransaction } from '../editing/event-transaction';
import { EventNotFoundError } from '../errors/not-found-errors';
import { withEventKeys } from '../events/event-keys';
import type { EventRecord } from '../events/event-record';
import { type EventUri, uriToOid } from '../events/event-uri';

/** The invitation that an event of somebody else's calendar leaves in the user's own. */
function toInviteCopy(event: EventRecord, defaultCalendar: Calendar): EventRecord {
  // This uid is the calendar's. It replaces the event's calendar before the keys are made, while
  // the event's own uid stays, so that both copies can be matched later.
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

async function findInvited(
  events: EventTransaction,
  uri: EventUri,
  range: RecurrenceRange | null | undefined,
): Promise<EventRecord[]> {
  const chosen = await chooseRange(events, { uri, recurrenceRange: range });
  if (chosen === RecurrenceRange.ALL) return events.findChain(uri);
  const event = await events.getEvent(uriToOid(uri));
  if (!event) throw new EventNotFoundError(uri);
  return [event];
}

/** Puts an invitation to somebody else's event into the user's own calendar. */
export async function copyRecurrentEventAsInvite(
  events: EventTransaction,
  uri: EventUri,
  range: RecurrenceRange | null | undefined,
  defaultCalendar: Calendar,
): Promise<void> {
  const invited = await findInvited(events, uri, range);
  events.put(invited.map((event) => toInviteCopy(event, defaultCalendar)));
}
