import { createUuid } from '@/foundation/ids';
import { toEpochMs } from '../dates/zoned-dates';
import { EventNotFoundError } from '../errors/not-found-errors';
import {
  InvalidRecurrenceIdError,
  NonRecurrentEventError,
  RecurrenceIdRequiredError,
} from '../errors/recurrence-errors';
import type { EventRecord } from '../events/event-record';
import type { EventUri } from '../events/event-uri';
import { applyPatches } from '../patches/apply-patches';
import { getRemainingCount } from '../recurrence/remaining-count';
import { endSeriesBefore } from './end-series-before';
import type { EventTransaction } from './event-transaction';
import { findOccurrence, findSeries } from './find-occurrence';
import { getUsualTimes } from './times-on-day';

export function createSeriesUid(): string {
  return createUuid().toUpperCase();
}

/**
 * Cuts a series in two before one of its occurrences and answers the new, second one. Nobody sees a difference yet:
 * what was changed or taken out by itself stays so.
 */
export async function splitSeries(
  events: EventTransaction,
  uri: EventUri,
  newUid: string,
): Promise<EventRecord> {
  const { recurrenceID } = uri;
  const { timezone } = events.moment;
  if (!recurrenceID) throw new RecurrenceIdRequiredError('split event chain');
  const series = await findSeries(events, uri);
  const { master, overrides } = series;
  // Made before, though it seemed to fail: a sync has brought the new series here, and maybe not yet the end of the old.
  const { master: made } = await findSeries(events, { ...uri, eventUID: newUid });
  if (made) {
    if (master) await endSeriesBefore(events, uri, recurrenceID);
    return made;
  }
  if (!master) throw new EventNotFoundError(uri);
  const { recurrence } = master;
  if (!recurrence) throw new NonRecurrentEventError('split');
  const start = findOccurrence(series, recurrenceID, timezone)?.start;
  if (start === undefined) throw new InvalidRecurrenceIdError();

  const toNewSeries = (record: EventRecord, members: Partial<EventRecord> = {}) =>
    applyPatches(record, [
      (old) => ({ ...old, ...members, uid: newUid, splitFrom: old.uid, __createdInOffline: 1 }),
    ]);
  const newRecurrence = {
    ...recurrence,
    count: getRemainingCount(master, start, timezone),
    exdates: (recurrence.exdates ?? []).filter((exdate) => toEpochMs(exdate) >= start),
  };
  const newMaster = toNewSeries(master, {
    ...getUsualTimes(master, start, timezone),
    recurrence: newRecurrence,
  });
  const laterOverrides = overrides.filter(({ recurrenceIdTs }) => recurrenceIdTs >= start);
  await endSeriesBefore(events, uri, start);
  events.add([
    newMaster,
    ...laterOverrides.map((override) => toNewSeries(override, { recurrence: newRecurrence })),
  ]);
  return newMaster;
}
