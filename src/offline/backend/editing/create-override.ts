import { toIsoUtcSeconds } from '../dates/zoned-dates';
import { EventNotFoundError } from '../errors/not-found-errors';
import type { EventRecord } from '../events/event-record';
import { type EventUri, uriToOid } from '../events/event-uri';
import { applyPatches } from '../patches/apply-patches';
import type { EventTransaction } from './event-transaction';
import { getTimesOnDay } from './times-on-day';

/** The occurrence's own record: the stored one, or a new one, not stored yet, that says what the series says. */
export async function getOrMakeOverride(events: EventTransaction, uri: EventUri): Promise<EventRecord> {
  const stored = await events.getEvent(uriToOid(uri));
  if (stored) return stored;

  const master = await events.getEventRecurrenceMasterUnsafe(uri);
  if (!uri.recurrenceID || master.recurrenceKind !== 'master') throw new EventNotFoundError(uri);
  const recurrenceID = toIsoUtcSeconds(uri.recurrenceID);
  return applyPatches(master, [
    {
      recurrenceID,
      ...getTimesOnDay(master, recurrenceID, master, events.moment.timezone),
      __createdInOffline: 1,
    },
  ]);
}

/** The stored override of an occurrence. */
export async function createOrFindOverrideEvent(
  events: EventTransaction,
  uri: EventUri,
): Promise<EventRecord> {
  const override = await getOrMakeOverride(events, uri);
  await events.put([override]);
  return override;
}
