import { fromWallClock } from '../dates/wall-clock';
import { type Instant, toEpochMs, toIsoDateTime } from '../dates/zoned-dates';
import { EventNotFoundError } from '../errors/not-found-errors';
import type { EventRecord } from '../events/event-record';
import type { EventUri } from '../events/event-uri';
import { applyPatchesStamped } from '../patches/apply-patches';
import { setUntilPatch } from '../patches/recurrence-patches';
import { getRemainingCount } from '../recurrence/remaining-count';
import { getLastStart, toSeriesDay } from '../recurrence/schedule';
import type { EventTransaction } from './event-transaction';
import { findOccurrence, findSeries } from './find-occurrence';

/** The last second of the day before an occurrence. */
function getCut(start: number, series: Pick<EventRecord, 'from' | 'fullDay'>, timezone: string): number {
  // West of Greenwich a full-day occurrence begins on the evening before, by the user's clocks.
  return Math.min(fromWallClock(toSeriesDay(start, series, timezone), timezone), start) - 1000;
}

function hasEndedBefore(master: EventRecord, start: number, timezone: string): boolean {
  const lastStart = getLastStart(master, timezone);
  return (lastStart !== null && lastStart < start) || getRemainingCount(master, start, timezone) === 0;
}

/**
 * Takes an occurrence and all later ones out of a series. Overrides go with the occurrence that they replace,
 * wherever they were moved. Answers the series as it ends now; cut at its first occurrence it is gone.
 */
export async function endSeriesBefore(
  events: EventTransaction,
  uri: EventUri,
  recurrenceID: Instant,
): Promise<EventRecord> {
  const { moment } = events;
  const series = await findSeries(events, uri);
  const { master, overrides } = series;
  if (!master) throw new EventNotFoundError(uri);
  const start = findOccurrence(series, recurrenceID, moment.timezone)?.start ?? toEpochMs(recurrenceID);
  const cut = getCut(start, master, moment.timezone);
  // Asked too late (another device was first), it must not bring back what was taken out already.
  const patches = hasEndedBefore(master, start, moment.timezone)
    ? []
    : [setUntilPatch(toIsoDateTime(cut, moment.timezone))];
  const end = (record: EventRecord) => applyPatchesStamped(record, patches, moment);

  const chain = [master, ...overrides];
  const isBeforeCut = ({ fromTs, recurrenceIdTs }: EventRecord) =>
    (recurrenceIdTs < 0 ? fromTs : recurrenceIdTs) <= cut;
  events.remove(chain.filter((record) => !isBeforeCut(record)));
  events.put(chain.filter(isBeforeCut).map(end));
  return end(master);
}
