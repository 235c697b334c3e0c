import type { DbTransaction, SearchGroup, TableStore } from '@/storage/db';
import { toTimestamp } from '../dates/zoned-dates';
import type { EventRecord, RecurrenceKind } from '../events/event-record';
import { SPAN_CLASSES } from '../events/span-class';
import type { Interval } from '../recurrence/expand-occurrences';
import { withEqualities } from './with-equalities';

interface KindSearch {
  recurrenceKind: RecurrenceKind;
  interval: Interval;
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
  const from = toTimestamp(interval.from);
  const to = toTimestamp(interval.to);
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
