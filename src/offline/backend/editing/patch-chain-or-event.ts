import { EventNotFoundError } from '../errors/not-found-errors';
import type { EventRecord } from '../events/event-record';
import type { EventUri } from '../events/event-uri';
import type { EventPatch } from '../patches/apply-patches';
import type { EventTransaction } from './event-transaction';
import { findOccurrence, findSeries } from './find-occurrence';

/**
 * For what concerns the user alone, such as reminders and colours: changes the whole chain when the uri names a
 * series. An occurrence without a record of its own shares the series', so that one is changed.
 */
export async function patchAllChainOrSingleMatch(
  events: EventTransaction,
  uri: EventUri,
  patches: readonly EventPatch[],
): Promise<EventRecord> {
  const series = await findSeries(events, uri);
  const { master, overrides } = series;
  const named = uri.recurrenceID
    ? findOccurrence(series, uri.recurrenceID, events.moment.timezone)?.override
    : undefined;
  const event = named ?? master;
  if (!event) throw new EventNotFoundError(uri);
  const changed = events.change(event, patches);
  if (!uri.recurrenceID) for (const override of overrides) events.change(override, patches);
  return changed;
}
