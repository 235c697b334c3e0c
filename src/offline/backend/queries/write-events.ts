import type { Interval } from '@/foundation/dates';
import { toError } from '@/foundation/errors';
import { inTransaction, type SearchGroup, type SearchPattern, type TableStore } from '@/storage/db';
import type { ServerEvent } from '../api/server-event';
import type { Instant } from '../dates/zoned-dates';
import { toEpochMs } from '../dates/zoned-dates';
import type { EventRecord, RecurrenceKind } from '../events/event-record';
import { serverEventToRecord } from '../events/server-event-to-record';
import type { OfflineLogger } from '../logging/offline-logger';
import { hasOccurrenceInInterval, isInInterval } from '../recurrence/expand-occurrences';
import { findKindInInterval } from './find-kind-in-interval';
import { withEqualities } from './with-equalities';

/** An event as the API's inputs name it. */
export interface EventReference {
  uid: string;
  calendar: string;
  recurrenceID: string | null;
}

export interface WriteEventsOptions {
  events: readonly ServerEvent[];
  /** The oids of further events of the same answer, which are stored already. */
  storedOids?: readonly string[];
  interval: Interval<Instant>;
  /** The calendars that the server was asked for; all of them when absent. */
  calendars?: readonly string[] | null;
  /** Also removes what was created offline: by now the server would have sent it. */
  deleteCreatedInOffline?: boolean;
  /** Events that stay as they are stored. */
  keptUids?: readonly string[];
}

export interface WriteEventsResult {
  /** Series that the server did not send, by their oid. Only it can say whether they still exist. */
  candidatesToDelete: Record<string, EventReference>;
}

/** An event that makes no sense is left out: it must not cost the user the others. */
export function toRecords(events: readonly ServerEvent[], logger: OfflineLogger): EventRecord[] {
  return events.flatMap((event) => {
    try {
      return serverEventToRecord(event, logger);
    } catch (error) {
      logger.warn('[writeEvents] event left out', { eventUid: event.uid, error: toError(error) });
      return [];
    }
  });
}

function toStaleSearch({ calendars, deleteCreatedInOffline }: WriteEventsOptions): SearchGroup {
  const patterns: SearchPattern[] = [];
  if (!deleteCreatedInOffline)
    patterns.push({ type: 'VALUE_IN', path: '__createdInOffline', available: [0] });
  if (calendars) patterns.push({ type: 'VALUE_IN', path: 'calendarID', available: calendars });
  return { type: 'AND', patterns };
}

/**
 * Takes over what the server holds in an interval: stores its events and removes those that it no longer has. A
 * series may lie outside for other reasons, so it only becomes a candidate.
 */
export function writeEvents(
  store: TableStore<EventRecord>,
  options: WriteEventsOptions,
  { logger, timezone }: { logger: OfflineLogger; timezone: string },
): Promise<WriteEventsResult> {
  const { interval } = options;
  const [from, to] = [toEpochMs(interval.from), toEpochMs(interval.to)];
  const records = toRecords(options.events, logger);
  const written = new Set([...(options.storedOids ?? []), ...records.map(({ oid }) => oid)]);
  const search = toStaleSearch(options);
  const isStale = ({ oid, uid }: EventRecord) => !written.has(oid) && !options.keptUids?.includes(uid);

  return inTransaction(store, 'readwrite', async (transaction) => {
    const findStarted = (recurrenceKind: RecurrenceKind) =>
      store.find({
        index: 'findEventsIndexFrom',
        range: ({ bound }) => bound({ recurrenceKind, fromTs: from }, { recurrenceKind, fromTs: to }),
        search: withEqualities({ recurrenceKind }, search),
        transaction,
      });
    const [singles, overrides, masters] = await Promise.all([
      findStarted('no'),
      findStarted('override'),
      findKindInInterval(store, { recurrenceKind: 'master', interval, search, transaction }),
    ]);
    // What only begins as the interval ends belongs to the next: the server does not send it with this one.
    const covered = [...singles, ...overrides].filter((event) =>
      isInInterval(event.fromTs, event.toTs, from, to),
    );
    const stale = covered.filter(isStale);
    await store.purge({ keys: stale.map(({ oid }) => oid), transaction });
    await store.put(records, { transaction });

    const candidates = masters.filter(
      (master) => isStale(master) && hasOccurrenceInInterval(master, interval, timezone),
    );
    return {
      candidatesToDelete: Object.fromEntries(
        candidates.map(({ oid, uid, calendarID, recurrenceID }) => [
          oid,
          { uid, calendar: calendarID, recurrenceID },
        ]),
      ),
    };
  });
}
