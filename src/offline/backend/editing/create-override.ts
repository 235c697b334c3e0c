import { toIsoUtcSeconds } from '../dates/zoned-dates';
import { EventNotFoundError } from '../errors/not-found-errors';
import type { EventRecord } from '../events/event-record';
import type { EventUri } from '../events/event-uri';
import { applyPatches } from '../patches/apply-patches';
import type { EventTransaction } from './event-transaction';
import { findOccurrence, findSeries } from './find-occurrence';
import { getUsualTimes } from './times-on-day';

/**
 * The occurrence's own record: the stored one, or a new one, not stored yet, that says what the series says. Fails when
 * the series has no such time any more: it may go on elsewhere, and the day would be there twice.
 */
export async function getOrMakeOverride(events: EventTransaction, uri: EventUri): Promise<EventRecord> {
  const { timezone } = events.moment;
  const series = await findSeries(events, uri);
  const { master } = series;
  if (!uri.recurrenceID) {
    if (master) return master;
    throw new EventNotFoundError(uri);
  }
  const occurrence = findOccurrence(series, uri.recurrenceID, timezone);
  if (occurrence?.override) return occurrence.override;
  if (!occurrence || !master) throw new EventNotFoundError(uri);
  const recurrenceID = toIsoUtcSeconds(occurrence.start);
  return applyPatches(master, [
    { recurrenceID, ...getUsualTimes(master, recurrenceID, timezone), __createdInOffline: 1 },
  ]);
}

/** The stored override of an occurrence. */
export async function createOrFindOverrideEvent(
  events: EventTransaction,
  uri: EventUri,
): Promise<EventRecord> {
  const override = await getOrMakeOverride(events, uri);
  events.put([override]);
  return override;
}
