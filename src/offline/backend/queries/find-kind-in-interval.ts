import type { Interval } from '@/foundation/dates';
import type { DbTransaction, SearchGroup, TableStore } from '@/storage/db';
import type { Instant } from '../dates/zoned-dates';
import { toEpochMs } from '../dates/zoned-dates';
import type { EventRecord, RecurrenceKind } from '../events/event-record';
import { SPAN_CLASSES } from '../events/span-class';
import { withEqualities } from './with-equalities';

interface KindSearch {
  recurrenceKind: RecurrenceKind;
  interval: Interval<Instant>;
  search: SearchGroup;
  transaction: DbTransaction;
}

/**
 * The records of one kind that may reach into the interval, a few neighbours included. The cost follows what the
 * interval holds, not what the store does.
 */
export async function findKindInInterval(
  store: TableStore<EventRecord>,
  { recurrenceKind, interval, search, transaction }: KindSearch,
): Promise<EventRecord[]> {
  const from = toEpochMs(interval.from);
  const to = toEpochMs(interval.to);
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
}
