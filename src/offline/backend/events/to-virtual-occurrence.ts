import { MS_IN_MINUTE } from '@/foundation/dates';
import { toIsoDateTime, toIsoUtcSeconds } from '../dates/zoned-dates';
import { createEndFinder } from '../recurrence/create-end-finder';
import type { EventRecord } from './event-record';

/** The series as it shows on one of its dates. It is never stored, and keeps the series' own key. */
export function toVirtualOccurrence(master: EventRecord, start: number, timezone: string): EventRecord {
  const wholeMinutes = Math.trunc((createEndFinder(master, timezone).getEnd(start) - start) / MS_IN_MINUTE);
  return {
    ...master,
    from: toIsoDateTime(start, timezone),
    to: toIsoDateTime(start + wholeMinutes * MS_IN_MINUTE, timezone),
    recurrenceID: toIsoUtcSeconds(start),
    fromTs: start,
    isVirtual: true,
  };
}
