import { fromWallClock, startOfWallDay, toWallClock } from '../dates/wall-clock';
import { type Instant, toEpochMs, toIsoDateTime } from '../dates/zoned-dates';
import type { EventRecord } from '../events/event-record';
import type { EventUri } from '../events/event-uri';
import { applyPatchesStamped } from '../patches/apply-patches';
import { setUntilPatch } from '../patches/recurrence-patches';
import { getRemainingCount } from '../recurrence/remaining-count';
import { getLastStart, getSeriesTimezone } from '../recurrence/schedule';
import type { EventTransaction } from './event-transaction';

/** The last second of the day before an occurrence. */
function getCut(occurrence: Instant, series: Pick<EventRecord, 'fullDay'>, timezone: string): number {
  const start = toEpochMs(occurrence);
  const day = startOfWallDay(toWallClock(start, getSeriesTimezone(series, timezone)));
  // West of Greenwich a full-day occurrence begins on the evening before, by the user's clocks.
  return Math.min(fromWallClock(day, timezone), start) - 1000;
}

function hasEndedBefore(master: EventRecord, occurrence: Instant, timezone: string): boolean {
  const start = toEpochMs(occurrence);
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
  occurrence: Instant,
): Promise<EventRecord> {
  const { moment } = events;
  const master = await events.getEventRecurrenceMasterUnsafe(uri);
  const cut = getCut(occurrence, master, moment.timezone);
  // Asked too late (another device was first), it must not bring back what was taken out already.
  const patches = hasEndedBefore(master, occurrence, moment.timezone)
    ? []
    : [setUntilPatch(toIsoDateTime(cut, moment.timezone))];
  const end = (record: EventRecord) => applyPatchesStamped(record, patches, moment);

  const chain = await events.findChain(uri);
  const isBeforeCut = ({ fromTs, recurrenceIdTs, recurrenceKind }: EventRecord) =>
    (recurrenceKind === 'override' ? recurrenceIdTs : fromTs) <= cut;
  await events.remove(chain.filter((record) => !isBeforeCut(record)));
  await events.put(chain.filter(isBeforeCut).map(end));
  return end(master);
}
