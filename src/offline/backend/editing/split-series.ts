import { createUuid } from '@/foundation/ids';
import { type Instant, toEpochMs, toIsoUtcSeconds, withTimeOfDay } from '../dates/zoned-dates';
import {
  InvalidRecurrenceIdError,
  NonRecurrentEventError,
  RecurrenceIdRequiredError,
} from '../errors/recurrence-errors';
import type { EventRecord } from '../events/event-record';
import { type EventUri, uriToOid } from '../events/event-uri';
import { applyPatches } from '../patches/apply-patches';
import { validateSplitRecurrenceId } from '../patches/validate-event';
import { keepLastDay } from '../recurrence/keep-last-day';
import { getRemainingCount } from '../recurrence/remaining-count';
import { getLastStart, getSeriesTimezone } from '../recurrence/schedule';
import { endSeriesBefore } from './end-series-before';
import type { EventTransaction } from './event-transaction';
import { getTimesOnDay } from './times-on-day';

export function createSeriesUid(): string {
  return createUuid().toUpperCase();
}

/** What was taken out of the series stays out of its second part, which may run at another time of day. */
function moveExdates(
  series: EventRecord,
  newSeries: Pick<EventRecord, 'from' | 'fullDay'>,
  split: number,
  timezone: string,
): string[] {
  const toNewTime = (exdate: Instant) =>
    withTimeOfDay(
      exdate,
      newSeries.from,
      getSeriesTimezone(newSeries, timezone),
      getSeriesTimezone(series, timezone),
    );
  const exdates = series.recurrence?.exdates ?? [];
  return exdates
    .filter((exdate) => toEpochMs(exdate) >= split)
    .map((exdate) => toIsoUtcSeconds(toNewTime(exdate)));
}

/**
 * Cuts a series in two before one of its occurrences and answers the new, second one. It takes over what that
 * occurrence says, also when that was changed.
 */
export async function splitSeries(
  events: EventTransaction,
  uri: EventUri,
  newUid: string,
): Promise<EventRecord> {
  const { recurrenceID } = uri;
  const { timezone } = events.moment;
  if (!recurrenceID) throw new RecurrenceIdRequiredError('split event chain');
  const master = await events.getEventRecurrenceMasterUnsafe(uri);
  const { recurrence } = master;
  if (!recurrence) throw new NonRecurrentEventError('split');
  validateSplitRecurrenceId(recurrenceID, master.from, getLastStart(master, timezone));

  const split = toEpochMs(recurrenceID);
  const count = getRemainingCount(master, split, timezone);
  if (count === 0) throw new InvalidRecurrenceIdError();
  const occurrence = (await events.getEvent(uriToOid(uri))) ?? master;
  const { fullDay } = occurrence;
  const times = { ...getTimesOnDay(occurrence, split, master, timezone), fullDay };
  const newMaster = applyPatches(occurrence, [
    (record) => ({
      ...record,
      ...times,
      uid: newUid,
      recurrenceID: null,
      recurrence: {
        ...recurrence,
        count,
        until: keepLastDay(master, times, timezone),
        exdates: moveExdates(master, times, split, timezone),
      },
      __createdInOffline: 1,
    }),
  ]);
  await endSeriesBefore(events, uri, split);
  await events.add([newMaster]);
  return newMaster;
}
