import type { Interval } from '@/foundation/dates';
import { MS_IN_DAY, MS_IN_MINUTE } from '@/foundation/dates';
import { type DbTransaction, inTransaction, type TableStore } from '@/storage/db';
import type { Instant } from '../dates/zoned-dates';
import { toEpochMs } from '../dates/zoned-dates';
import type { EventRecord, RecurrenceKind } from '../events/event-record';
import { durationMinutes, isInInterval } from '../recurrence/expand-occurrences';
import { CLOCKS_APART_MS } from '../recurrence/schedule';
import { type EventFilter, toSearch } from './event-filter';
import { findKindInInterval } from './find-kind-in-interval';
import { withEqualities } from './with-equalities';

export interface FoundEvents {
  masters: EventRecord[];
  overrides: EventRecord[];
  singles: EventRecord[];
  /** Overrides of the occurrences that the masters would show here, wherever those were moved. */
  replacements: EventRecord[];
}

/** False for a series whose last occurrence is over when the interval begins. */
function notEndedBefore(interval: Interval<Instant>): (master: EventRecord) => boolean {
  const from = toEpochMs(interval.from);
  return (master) => {
    const { until } = master.recurrence ?? {};
    if (!until) return true;
    return toEpochMs(until) + durationMinutes(master) * MS_IN_MINUTE + CLOCKS_APART_MS > from;
  };
}

function getLongestMs(events: readonly EventRecord[]): number {
  return events.reduce((longest, { fromTs, toTs }) => Math.max(longest, toTs - fromTs), 0);
}

/** The events that the interval touches: what begins in it, and what began earlier and still goes on. */
export async function findEventsByRecurrenceKindInInterval(
  store: TableStore<EventRecord>,
  interval: Interval<Instant>,
  filter: EventFilter,
): Promise<FoundEvents> {
  const from = toEpochMs(interval.from);
  const to = toEpochMs(interval.to);
  const search = toSearch(filter);

  const findKind = (recurrenceKind: RecurrenceKind, transaction: DbTransaction) =>
    findKindInInterval(store, { recurrenceKind, interval, search, transaction });

  return inTransaction(store, 'readonly', async (transaction) => {
    const [singles, overrides, startedSeries] = await Promise.all([
      findKind('no', transaction),
      findKind('override', transaction),
      findKind('master', transaction),
    ]);
    const masters = startedSeries.filter(notEndedBefore(interval));
    // An occurrence counts as replaced by its day, and may have begun a whole length before the interval.
    const firstReplaced = from - getLongestMs(masters) - MS_IN_DAY;
    const replacements = await store.find({
      index: 'replacedOccurrenceIndex',
      range: ({ bound }) =>
        bound(
          { recurrenceKind: 'override', recurrenceIdTs: firstReplaced },
          { recurrenceKind: 'override', recurrenceIdTs: to + MS_IN_DAY },
        ),
      search: withEqualities({ recurrenceKind: 'override' }),
      transaction,
    });
    return {
      masters,
      overrides: overrides.filter(({ fromTs, toTs }) => fromTs <= to && toTs >= from),
      singles: singles.filter(({ fromTs, toTs }) => isInInterval(fromTs, toTs, from, to)),
      replacements,
    };
  });
}
