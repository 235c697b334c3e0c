import { type Instant, toEpochMs } from '../dates/zoned-dates';
import type { EventRecord } from '../events/event-record';
import type { EventUri } from '../events/event-uri';
import { createOverrideFinder } from '../recurrence/create-override-finder';
import { findStartOnDay } from '../recurrence/schedule';
import type { EventTransaction } from './event-transaction';

/** One time of a series. */
export interface Occurrence {
  /** Where the series has it, also when it was moved by itself. */
  start: number;
  /** Its own record, if it was ever changed by itself. */
  override?: EventRecord;
}

export interface Chain {
  /** Absent for those who know one time of a series only. */
  master?: EventRecord;
  overrides: EventRecord[];
}

export function toChain(records: readonly EventRecord[]): Chain {
  return {
    master: records.find(({ recurrenceIdTs }) => recurrenceIdTs < 0),
    overrides: records.filter(({ recurrenceIdTs }) => recurrenceIdTs >= 0),
  };
}

export async function findSeries(events: EventTransaction, uri: EventUri): Promise<Chain> {
  return toChain(await events.findChain(uri));
}

/**
 * The time of the series that somebody else calls by its start. By its day, not to the minute: meanwhile the series may
 * have got another hour. Nothing when it takes place on that day no longer.
 */
export function findOccurrence(
  { master, overrides }: Chain,
  recurrenceID: Instant,
  timezone: string,
): Occurrence | undefined {
  const named = toEpochMs(recurrenceID);
  const exact = overrides.find(({ recurrenceIdTs }) => recurrenceIdTs === named);
  if (exact || !master?.recurrence) return exact && { start: named, override: exact };

  const override = createOverrideFinder(master, overrides, timezone)(named);
  if (override) return { start: override.recurrenceIdTs, override };
  const start = findStartOnDay(master, named, timezone);
  return start === undefined ? undefined : { start };
}
