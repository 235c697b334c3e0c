import { type Interval, MS_IN_DAY, MS_IN_MINUTE } from '@/foundation/dates';
import { inTransaction, type SearchGroup, type SearchPattern, type TableStore } from '@/storage/db';
import { AttendeeStatus } from '../api/enums';
import { type Instant, toEpochMs } from '../dates/zoned-dates';
import type { EventRecord, RecurrenceKind } from '../events/event-record';
import { SPAN_CLASSES } from '../events/span-class';
import { durationMinutes, isInInterval } from '../recurrence/expand-occurrences';
import { CLOCKS_APART_MS } from '../recurrence/schedule';
import { withEqualities } from './with-equalities';

/** Which events of an interval a query wants. */
export interface EventFilter {
  calendars: readonly string[];
  showDeclined?: boolean | null;
  /** Words of which the title or the description has to contain one. */
  pattern?: string;
}

export interface FoundEvents {
  masters: EventRecord[];
  overrides: EventRecord[];
  singles: EventRecord[];
  /** Overrides of the occurrences that the masters would show here, wherever those were moved. */
  replacements: EventRecord[];
}

function toSearch({ calendars, showDeclined, pattern }: EventFilter): SearchGroup {
  const patterns: SearchPattern[] = [{ type: 'VALUE_IN', path: 'calendarID', available: calendars }];
  if (!showDeclined) {
    patterns.push({ type: 'VALUE_IN', path: 'status', available: [AttendeeStatus.DECLINED], not: true });
  }
  if (pattern) {
    const matches = ['title', 'description'].map(
      (path) => ({ type: 'NORM_LIKE', path, like: pattern }) as const,
    );
    patterns.push({ type: 'OR', patterns: matches });
  }
  return { type: 'AND', patterns };
}

/** False for a series whose last occurrence is over by then. */
function goesOnAfter(time: number): (master: EventRecord) => boolean {
  return (master) => {
    const { until } = master.recurrence ?? {};
    if (!until) return true;
    return toEpochMs(until) + durationMinutes(master) * MS_IN_MINUTE + CLOCKS_APART_MS > time;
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
  const [from, to] = [toEpochMs(interval.from), toEpochMs(interval.to)];
  const search = toSearch(filter);

  return inTransaction(store, 'readonly', async (transaction) => {
    /** A few neighbours included. The cost follows what the interval holds, not what the store does. */
    const findKind = async (recurrenceKind: RecurrenceKind) => {
      const found = await Promise.all(
        SPAN_CLASSES.map(({ spanClass, longestMs }) =>
          store.find({
            index: 'spanIndex',
            range: ({ bound }) =>
              bound(
                { recurrenceKind, spanClass, fromTs: from - longestMs },
                { recurrenceKind, spanClass, fromTs: to },
              ),
            search: withEqualities({ recurrenceKind, spanClass }, search),
            transaction,
          }),
        ),
      );
      return found.flat();
    };

    const [singles, overrides, startedSeries] = await Promise.all([
      findKind('no'),
      findKind('override'),
      findKind('master'),
    ]);
    const masters = startedSeries.filter(goesOnAfter(from));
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
