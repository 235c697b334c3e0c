import { MS_IN_DAY } from '@/foundation/dates';
import { RecurrenceRange } from '../api/enums';
import type { UpdateEventInput } from '../api/schema.generated';
import { toEpochMs, toIsoDateTime, toIsoUtcSeconds, withTimeOfDay } from '../dates/zoned-dates';
import { EventNotFoundError } from '../errors/not-found-errors';
import { MasterUpdateAsSingleError } from '../errors/recurrence-errors';
import type { EventRecord } from '../events/event-record';
import { getLengthMs, isTimeOfDayChanged } from '../events/event-tests';
import type { EventUri } from '../events/event-uri';
import type { EventPatch } from '../patches/apply-patches';
import { callLinkPatch } from '../patches/call-link-patch';
import { type ExtraPatches, extraPatchesOf } from '../patches/extra-patches';
import { resetResponsesPatch } from '../patches/reset-responses-patch';
import { updateInputPatch } from '../patches/update-input-patch';
import { applyEventPatchAndValidate } from '../patches/validate-event';
import { toSeriesDay } from '../recurrence/schedule';
import { changeWithCopy } from './change-with-copy';
import { chooseRange } from './choose-range';
import { getOrMakeOverride } from './create-override';
import type { EventTransaction } from './event-transaction';
import { findOccurrence, findSeries } from './find-occurrence';
import { moveSeries } from './move-series';
import { createSeriesUid, splitSeries } from './split-series';
import { getTimesOnDay } from './times-on-day';
import { toInputOfTime } from './to-input-of-time';

export interface UpdateRequest {
  uri: EventUri;
  recurrenceRange?: RecurrenceRange | null;
  input: UpdateEventInput;
  /** For the later part of a series that is cut; random when absent. */
  newSeriesUid?: string;
}

interface Update {
  input: UpdateEventInput;
  extras: ExtraPatches;
}

function toPatches(events: EventTransaction, { input, extras }: Update): EventPatch[] {
  const { deps, moment } = events;
  return [updateInputPatch(input, moment.timezone), callLinkPatch(deps), ...extraPatchesOf(extras)];
}

async function updateRecord(
  events: EventTransaction,
  record: EventRecord,
  update: Update,
): Promise<EventRecord> {
  const [changed = record] = events.patchWithValidate([record], toPatches(events, update));
  return changed;
}

async function updateOccurrence(
  events: EventTransaction,
  uri: EventUri,
  update: Update,
): Promise<EventRecord> {
  const override = await getOrMakeOverride(events, uri);
  if (override.recurrenceKind === 'master') throw new MasterUpdateAsSingleError(RecurrenceRange.ONE);
  return updateRecord(events, override, update);
}

type Times = Pick<EventRecord, 'from' | 'to' | 'fullDay'>;

/** When the occurrence shall take place. What the input leaves out stays. */
function readTimes(record: Times, input: UpdateEventInput, timezone: string): Times {
  const from = toEpochMs(input.from ?? record.from);
  let end = from + getLengthMs(record);
  if (input.to) end = input.from ? toEpochMs(input.to) : withTimeOfDay(record.to, input.to, timezone);
  return {
    // As it is written: in the hour that the clocks skip, the text says more than its moment.
    from: input.from ?? record.from,
    to: toIsoDateTime(end, timezone),
    fullDay: input.fullDay ?? record.fullDay,
  };
}

/** Ends an event as many days later or earlier as the input makes an occurrence of it longer or shorter. */
function changeDays(master: EventRecord, { from, to }: UpdateEventInput, timezone: string): EventRecord {
  if (!from || !to) return master;
  const days = Math.round((getLengthMs({ from, to }) - getLengthMs(master)) / MS_IN_DAY);
  return days === 0 ? master : { ...master, to: toIsoDateTime(master.toTs + days * MS_IN_DAY, timezone) };
}

/**
 * Changes the whole series. The dates of the input are those of the occurrence that the uri names: when it moves, the
 * others go along. Without such a name only the time of day counts.
 */
async function updateSeries(events: EventTransaction, uri: EventUri, update: Update): Promise<EventRecord> {
  const series = await findSeries(events, uri);
  const { master, overrides } = series;
  if (!master) throw new EventNotFoundError(uri);
  if (master.recurrenceKind !== 'master') return updateRecord(events, master, update);
  const { timezone } = events.moment;
  // Whoever changes all of them from one that somebody else has taken out meanwhile still means the others.
  const everyTime = { ...master, recurrence: master.recurrence && { ...master.recurrence, exdates: [] } };
  const named =
    uri.recurrenceID && findOccurrence({ master: everyTime, overrides }, uri.recurrenceID, timezone);
  // A series that is opened as a whole shows its start, although its rule may leave that day out.
  const isStart = uri.recurrenceID && toEpochMs(uri.recurrenceID) === master.fromTs;
  if (uri.recurrenceID && !named && !isStart) throw new EventNotFoundError(uri);

  const { from, to, fullDay, ...content } = update.input;
  const start = named ? named.start : master.fromTs;
  const usual = { ...getTimesOnDay(master, start, master, timezone), fullDay: master.fullDay };
  const times = readTimes(usual, update.input, timezone);
  const own = named ? named.override : undefined;
  const isMoved =
    // For all of them an exception may get the usual hour again, which others have left, too.
    [master, own].some((record) => record && isTimeOfDayChanged(record, update.input, timezone)) ||
    (Boolean(uri.recurrenceID && from) &&
      toSeriesDay(times.from, times, timezone) !== toSeriesDay(start, master, timezone));
  const change = (record: EventRecord, members: Partial<EventRecord>, first: readonly EventPatch[] = []) => {
    const patches = toPatches(events, { ...update, input: toInputOfTime(record, own ?? master, content) });
    return applyEventPatchAndValidate(
      record,
      [...first, (old) => ({ ...old, ...members }), ...patches],
      events,
    );
  };

  if (!isMoved) {
    const changed = change(changeDays(master, update.input, timezone), {});
    // Overrides have times of their own, which only the person who sees them can change.
    const changedOverrides = overrides.map((override) =>
      change(override, override === own && from && to ? { from, to, fullDay: times.fullDay } : {}),
    );
    events.put([changed, ...changedOverrides]);
    return changed;
  }

  const { series: moved, move } = moveSeries(master, start, times, timezone);
  const changed = change(master, moved, [resetResponsesPatch]);
  events.noteMove(uri, toEpochMs(move(start).from));
  const movedOverrides = overrides.map((override) => {
    const place = move(override.recurrenceIdTs);
    const recurrenceID = toIsoUtcSeconds(place.from);
    const members = { ...place, recurrenceID, fullDay: times.fullDay };
    return change(override, { ...members, recurrence: moved.recurrence }, [resetResponsesPatch]);
  });
  events.remove(overrides);
  events.put([changed, ...movedOverrides]);
  return changed;
}

/**
 * Changes an event, one occurrence of a series, an occurrence with all later ones, or the whole series. Without a
 * range, what the uri names is changed.
 */
export async function updateEvent(
  events: EventTransaction,
  request: UpdateRequest,
  extras: ExtraPatches = {},
): Promise<EventRecord> {
  const uri = events.followMoves(request.uri);
  const update = { input: request.input, extras };
  const range = await chooseRange(events, request);
  if (range === RecurrenceRange.ONE) {
    return changeWithCopy(events, uri, (target) => updateOccurrence(events, target, update));
  }
  if (range === RecurrenceRange.ALL) {
    return changeWithCopy(events, uri, (target) => updateSeries(events, target, update));
  }
  const newUid = request.newSeriesUid ?? createSeriesUid();
  const { calendarID } = await changeWithCopy(events, uri, (target) => splitSeries(events, target, newUid));
  const newUri = { ...uri, eventUID: newUid, calendarUID: calendarID };
  return changeWithCopy(events, newUri, (target) => updateSeries(events, target, update));
}
