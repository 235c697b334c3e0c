import { RecurrenceRange } from '../api/enums';
import type { Calendar } from '../api/schema.generated';
import type { EventTransaction } from '../editing/event-transaction';
import { EventNotFoundError } from '../errors/not-found-errors';
import type { EventRecord } from '../events/event-record';
import { type EventUri, uriToOid } from '../events/event-uri';
import { toInviteCopy } from '../events/to-invite-copy';

async function findInvited(
  events: EventTransaction,
  uri: EventUri,
  range: RecurrenceRange | null | undefined,
): Promise<EventRecord[]> {
  if (range === RecurrenceRange.ALL) return events.findChain(uri);
  const event = await events.getEvent(uriToOid(uri));
  if (!event) throw new EventNotFoundError(uri);
  const isWholeSeries = range !== RecurrenceRange.ONE && event.recurrenceKind === 'master';
  return isWholeSeries ? events.findChain(uri) : [event];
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
