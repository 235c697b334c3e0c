/*
 * Takes a single event, one occurrence, an occurrence with all later ones, or a whole chain out of
 * the stored events. The range is settled once, from the uri of the request; the same removal then
 * runs for that uri and, if the record it answers lies in a shared calendar, again for the user's
 * own copy. A missing target is reported by throwing, which changeWithCopy tolerates for the copy
 * only. Removals and puts just collect in the transaction's changes.
 */
import { RecurrenceRange } from '../api/enums';
import type { Instant } from '../dates/zoned-dates';
import { EventNotFoundError } from '../errors/not-found-errors';
import { InvalidRecurrenceIdError } from '../errors/recurrence-errors';
import type { EventRecord } from '../events/event-record';
import { type EventUri, uriToOid } from '../events/event-uri';
import { addExdatePatch } from '../patches/recurrence-patches';
import { findMovedTime } from '../recurrence/find-moved-time';
import { changeWithCopy } from './change-with-copy';
import { chooseRange, type RangeRequest } from './choose-range';
import { endSeriesBefore } from './end-series-before';
import type { EventTransaction } from './event-transaction';
import { findOccurrence, findSeries } from './find-occurrence';

/** Answers the series that goes on without the occurrence, also when somebody else has taken it out before. */
async function deleteOccurrence(
  events: EventTransaction,
  uri: EventUri,
  recurrenceID: Instant,
): Promise<EventRecord> {
  const series = await findSeries(events, uri);
  const { master } = series;
  const occurrence = findOccurrence(series, recurrenceID, events.moment.timezone);
  // Comes before the check for a series, so that the record goes even when there is no master.
  if (occurrence?.override) events.remove([occurrence.override]);
  if (!master?.recurrence) {
    // Somebody invited to one occurrence only has no series.
    if (occurrence?.override) return occurrence.override;
    throw new EventNotFoundError(uri);
  }
  if (!occurrence) {
    // It still takes place where others have moved it with its series.
    if (findMovedTime(master, recurrenceID, events.moment.timezone)) throw new EventNotFoundError(uri);
    return master;
  }
  // The start is the one the series gives: an occurrence of 09:00 moved by itself to 14:00 is
  // excluded at 09:00.
  const changed = addExdatePatch(occurrence.start)(master);
  events.put([changed]);
  return changed;
}

async function deleteFromSeries(
  events: EventTransaction,
  uri: EventUri,
  range: RecurrenceRange,
): Promise<EventRecord> {
  const { recurrenceID } = uri;
  if (recurrenceID) {
    return range === RecurrenceRange.FOLLOWING
      ? endSeriesBefore(events, uri, recurrenceID)
      : deleteOccurrence(events, uri, recurrenceID);
  }
  const event = await events.getEvent(uriToOid(uri));
  if (!event) throw new EventNotFoundError(uri);
  // Without a recurrenceID the uri names the whole series, which only the range ALL may remove.
  if (event.recurrenceKind === 'master') throw new InvalidRecurrenceIdError();
  events.remove([event]);
  return event;
}

async function deleteSeries(events: EventTransaction, uri: EventUri): Promise<EventRecord> {
  const chain = await events.findChain(uri);
  const [first] = chain;
  if (!first) throw new EventNotFoundError(uri);
  events.remove(chain);
  // Without a master in the chain this is an override.
  return first;
}

/** Answers what was removed, or the series that goes on without it. */
export async function deleteEvent(events: EventTransaction, request: RangeRequest): Promise<EventRecord> {
  const range = await chooseRange(events, request);
  return changeWithCopy(events, request.uri, (uri) =>
    range === RecurrenceRange.ALL ? deleteSeries(events, uri) : deleteFromSeries(events, uri, range),
  );
}
