import { RecurrenceRange } from '../api/enums';
import { EventNotFoundError } from '../errors/not-found-errors';
import { type EventUri, uriToOid } from '../events/event-uri';
import type { EventTransaction } from './event-transaction';

/** Which times of a series are meant. */
export interface RangeRequest {
  uri: EventUri;
  recurrenceRange?: RecurrenceRange | null;
}

/** Without a range, what the uri names: an occurrence, a whole series or a single event. */
export async function chooseRange(
  events: EventTransaction,
  { uri, recurrenceRange }: RangeRequest,
): Promise<RecurrenceRange> {
  if (recurrenceRange) return recurrenceRange;
  if (uri.recurrenceID) return RecurrenceRange.ONE;
  const event = await events.getEvent(uriToOid(uri));
  if (!event) throw new EventNotFoundError(uri);
  return event.recurrenceKind === 'master' ? RecurrenceRange.ALL : RecurrenceRange.ONE;
}
