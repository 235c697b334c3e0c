import type { Calendar } from '../api/schema.generated';
import { MoveEventToCalendarError } from '../errors/recurrence-errors';
import { withEventKeys } from '../events/event-keys';
import type { EventRecord } from '../events/event-record';
import type { EventUri } from '../events/event-uri';
import type { EventTransaction } from './event-transaction';

/** Takes the whole chain along, whichever occurrence the uri names. */
export async function moveEventToCalendar(
  events: EventTransaction,
  uri: EventUri,
  { uid, type }: Pick<Calendar, 'uid' | 'type'>,
): Promise<EventRecord> {
  const chain = await events.findChain(uri);
  const moved = chain.map((event) => withEventKeys({ ...event, calendar: { uid, type } }));
  const [first] = moved;
  if (!first) throw new MoveEventToCalendarError();
  // The other calendar may hold a copy of its own, which must not be written over.
  if (uid !== uri.calendarUID && (await events.getEvent(first.oid))) throw new MoveEventToCalendarError();
  events.remove(chain);
  events.put(moved);
  return first;
}
