import type { Interval } from '@/foundation/dates';
import { toError } from '@/foundation/errors';
import {
  inTransaction,
  type QueryOptions,
  type SearchGroup,
  type SearchPattern,
  type TableStore,
} from '@/storage/db';
import type { ServerEvent } from '../api/server-event';
import { type Instant, toEpochMs } from '../dates/zoned-dates';
import type { EventRecord, RecurrenceKind } from '../events/event-record';
import { serverEventToRecord } from '../events/server-event-to-record';
import { SPAN_CLASSES } from '../events/span-class';
import type { OfflineLogger } from '../logging/offline-logger';
import { hasOccurrenceInInterval } from '../recurrence/expand-occurrences';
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

/** What the server would have sent and has not. */
function toStaleSearch(options: WriteEventsOptions, records: readonly EventRecord[]): SearchGroup {
  const { storedOids = [], calendars, deleteCreatedInOffline, keptUids = [] } = options;
  const written = [...storedOids, ...records.map(({ oid }) => oid)];
  const patterns: SearchPattern[] = [
    { type: 'VALUE_IN', path: 'oid', available: written, not: true },
    { type: 'VALUE_IN', path: 'uid', available: keptUids, not: true },
  ];
  if (!deleteCreatedInOffline)
    patterns.push({ type: 'VALUE_IN', path: '__createdInOffline', available: [0] });
  if (calendars) patterns.push({ type: 'VALUE_IN', path: 'calendarID', available: calendars });
  return { type: 'AND', patterns };
}

/** What only begins as the interval ends belongs to the next: the server does not send it with this one. */
function isCoveredUntil(to: number): SearchGroup {
  return {
    type: 'OR',
    patterns: [
      { type: 'COMPARE', path: 'fromTs', operator: '<', value: to },
      { type: 'COMPARE', path: 'toTs', operator: '<=', value: to },
    ],
  };
}

/** Leaves out series that have ended before. */
function mayReachTo(from: number): SearchGroup {
  const patterns = SPAN_CLASSES.map(
    ({ spanClass, longestMs }): SearchGroup => ({
      type: 'AND',
      patterns: [
        { type: 'VALUE_IN', path: 'spanClass', available: [spanClass] },
        { type: 'COMPARE', path: 'fromTs', operator: '>=', value: from - longestMs },
      ],
    }),
  );
  return { type: 'OR', patterns };
}

/**
 * Takes over what the server holds in an interval: stores its events and removes those that it no longer has. A
 * series may lie outside for other reasons, so it only becomes a candidate.
 */
export async function writeEvents(
  store: TableStore<EventRecord>,
  options: WriteEventsOptions,
  { logger, getTimezone }: { logger: OfflineLogger; getTimezone: () => Promise<string> },
): Promise<WriteEventsResult> {
  const { interval } = options;
  const [from, to] = [toEpochMs(interval.from), toEpochMs(interval.to)];
  const records = toRecords(options.events, logger);
  const stale = toStaleSearch(options, records);
  const startedBetween = (recurrenceKind: RecurrenceKind, first: number, search: SearchGroup) =>
    ({
      index: 'findEventsIndexFrom',
      range: ({ bound }) => bound({ recurrenceKind, fromTs: first }, { recurrenceKind, fromTs: to }),
      search: withEqualities({ recurrenceKind }, { type: 'AND', patterns: [search, stale] }),
    }) satisfies QueryOptions<EventRecord>;

  // Together: whoever reads meanwhile would see what is gone beside what is new, and a moved event in both places.
  await inTransaction(store, 'readwrite', (transaction) =>
    Promise.all([
      store.put(records, { transaction }),
      store.purge({ ...startedBetween('no', from, isCoveredUntil(to)), transaction }),
      store.purge({ ...startedBetween('override', from, isCoveredUntil(to)), transaction }),
    ]),
  );
  const [masters, timezone] = await Promise.all([
    store.find(startedBetween('master', Number.NEGATIVE_INFINITY, mayReachTo(from))),
    getTimezone(),
  ]);
  const candidates = masters.filter((master) => hasOccurrenceInInterval(master, interval, timezone));
  return {
    candidatesToDelete: Object.fromEntries(
      candidates.map(({ oid, uid, calendarID, recurrenceID }) => [
        oid,
        { uid, calendar: calendarID, recurrenceID },
      ]),
    ),
  };
}
