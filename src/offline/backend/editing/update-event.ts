import { isNil } from 'es-toolkit';
import { RecurrenceRange } from '../api/enums';
import type { UpdateEventInput } from '../api/schema.generated';
import { type Instant, toEpochMs, toIsoDateTime, toIsoUtcSeconds, withTimeOfDay } from '../dates/zoned-dates';
import { EventNotFoundError } from '../errors/not-found-errors';
import { MasterUpdateAsSingleError } from '../errors/recurrence-errors';
import type { EventRecord } from '../events/event-record';
import type { EventUri } from '../events/event-uri';
import type { EventPatch } from '../patches/apply-patches';
import { callLinkPatch } from '../patches/call-link-patch';
import { resetResponsesPatch } from '../patches/reset-responses-patch';
import { updateInputPatch } from '../patches/update-input-patch';
import { applyEventPatchAndValidate } from '../patches/validate-event';
import { createEndFinder } from '../recurrence/create-end-finder';
import { findMovedTime } from '../recurrence/find-moved-time';
import { toSeriesDay, withoutExceptions } from '../recurrence/schedule';
import { changeWithCopy } from './change-with-copy';
import { chooseRange, type RangeRequest } from './choose-range';
import { getOrMakeOverride } from './create-override';
import type { EventTransaction } from './event-transaction';
import { type Chain, findOccurrence, findSeries, type Occurrence } from './find-occurrence';
import { moveSeries } from './move-series';
import { createSeriesUid, splitSeries } from './split-series';
import { getUsualTimes, placeOnDay, type Times } from './times-on-day';
import { toInputOfTime } from './to-input-of-time';

export interface UpdateRequest extends RangeRequest {
  input: UpdateEventInput;
  /** For the later part of a series that is cut; random when absent. */
  newSeriesUid?: string;
}

/** What an update changes besides the input: who takes part, what they answered, who leads. */
export interface ExtraPatches {
  attendee?: EventPatch;
  reactEvent?: EventPatch;
  changeOrganizer?: EventPatch;
}

function extraPatchesOf({ attendee = {}, reactEvent = {}, changeOrganizer = {} }: ExtraPatches) {
  return [attendee, reactEvent, changeOrganizer];
}

interface Update {
  input: UpdateEventInput;
  extras: ExtraPatches;
}

function toPatches(events: EventTransaction, { input, extras }: Update): EventPatch[] {
  const { deps, moment } = events;
  return [updateInputPatch(input, moment.timezone), callLinkPatch(deps), ...extraPatchesOf(extras)];
}

async function updateOccurrence(
  events: EventTransaction,
  uri: EventUri,
  update: Update,
): Promise<EventRecord> {
  if (uri.recurrenceID && events.changes.isPlaced(uri)) {
    const series = await findSeries(events, uri);
    // After a change of all of them: somebody else has taken out this one meanwhile, and the others are still meant.
    if (series.master && !findOccurrence(series, uri.recurrenceID, events.moment.timezone))
      return series.master;
  }
  const override = await getOrMakeOverride(events, uri);
  if (override.recurrenceKind === 'master') throw new MasterUpdateAsSingleError(RecurrenceRange.ONE);
  return events.change(override, toPatches(events, update));
}

function readEnd(record: Times, { from, to }: UpdateEventInput, timezone: string): string {
  if (from) return to ?? createEndFinder(record, timezone).writeEnd(toEpochMs(from));
  return to ? toIsoDateTime(withTimeOfDay(record.to, to, timezone), timezone) : record.to;
}

/**
 * When the occurrence shall take place. What the input leaves out stays, as it is written: in the hour that the clocks skip,
 * a text says more than its moment.
 */
const readTimes = (record: Times, input: UpdateEventInput, timezone: string): Times => ({
  from: input.from ?? record.from,
  to: readEnd(record, input, timezone),
  fullDay: input.fullDay ?? record.fullDay,
});

const hasSameTimes = (one: Times, other: Times) =>
  one.fullDay === other.fullDay &&
  toEpochMs(one.from) === toEpochMs(other.from) &&
  toEpochMs(one.to) === toEpochMs(other.to);

/**
 * The time from which all of them are changed. Somebody else may have taken it out meanwhile, and the others are still meant.
 * So they are when the series takes place on other days by now, unless the change says when itself.
 */
function findNamed(
  { master, overrides }: Chain,
  recurrenceID: Instant,
  { from, to, fullDay }: UpdateEventInput,
  timezone: string,
): Occurrence | undefined {
  const everyTime = { master: master && withoutExceptions(master), overrides };
  const named = findOccurrence(everyTime, recurrenceID, timezone);
  if (named || !everyTime.master || from || to || !isNil(fullDay)) return named;
  const moved = findMovedTime(everyTime.master, recurrenceID, timezone);
  return moved ? findOccurrence(everyTime, moved, timezone) : undefined;
}

/**
 * Changes the whole series. The dates of the input are those of the occurrence that the uri names: when it moves, the
 * others go along. Without such a name only the time of day counts.
 */
async function updateSeries(events: EventTransaction, uri: EventUri, update: Update): Promise<EventRecord> {
  const series = await findSeries(events, uri);
  const { master, overrides } = series;
  if (!master) throw new EventNotFoundError(uri);
  if (master.recurrenceKind !== 'master') return events.change(master, toPatches(events, update));
  const { timezone } = events.moment;
  const named = uri.recurrenceID && findNamed(series, uri.recurrenceID, update.input, timezone);
  // A series that is opened as a whole shows its start, although its rule may leave that day out.
  const isStart = uri.recurrenceID && toEpochMs(uri.recurrenceID) === master.fromTs;
  if (uri.recurrenceID && !named && !isStart) throw new EventNotFoundError(uri);

  const { from: _from, to: _to, fullDay: _fullDay, ...content } = update.input;
  const start = named ? named.start : master.fromTs;
  const usual = { ...getUsualTimes(master, start, timezone), fullDay: master.fullDay };
  const read = (record: Times) => {
    const times = readTimes(record, update.input, timezone);
    if (uri.recurrenceID) return times;
    return { ...times, ...placeOnDay(times, toSeriesDay(start, master, timezone), timezone) };
  };
  const times = read(usual);
  const own = named ? named.override : undefined;
  // For all of them an exception may get the usual hour again, which others have left, too.
  const isMoved = [usual, own].some((record) => record && !hasSameTimes(record, read(record)));
  const change = (record: EventRecord, members: Partial<EventRecord>, first: readonly EventPatch[] = []) => {
    const patches = toPatches(events, { ...update, input: toInputOfTime(record, own ?? master, content) });
    return applyEventPatchAndValidate(
      record,
      [...first, (old) => ({ ...old, ...members }), ...patches],
      events,
    );
  };

  if (!isMoved) {
    const changed = change(master, {});
    if (uri.recurrenceID && update.input.from) events.changes.notePlace(uri, start);
    events.put([changed, ...overrides.map((override) => change(override, {}))]);
    return changed;
  }

  const others = overrides.filter((override) => override !== own);
  const {
    series: moved,
    move,
    slot,
  } = moveSeries(master, start, times, timezone, {
    apart: others.map(({ recurrenceIdTs }) => recurrenceIdTs),
    isFirst: start === master.fromTs && events.changes.isAdded(master),
  });
  const changed = change(master, moved, [resetResponsesPatch]);
  events.changes.notePlace(uri, toEpochMs(slot));
  const moveOverride = (record: EventRecord, former: number, recurrenceID = move(former).from) => {
    const members = { ...move(former), recurrenceID: toIsoUtcSeconds(recurrenceID), fullDay: times.fullDay };
    return change(record, { ...members, recurrence: moved.recurrence }, [resetResponsesPatch]);
  };
  // Away from where the series has it, the time that is open needs a record, too.
  const exception = own ?? (slot === move(start).from ? undefined : master);
  events.remove(overrides);
  events.put([
    changed,
    ...others.map((override) => moveOverride(override, override.recurrenceIdTs)),
    ...(exception ? [moveOverride(exception, start, slot)] : []),
  ]);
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
  const uri = events.changes.followMoves(request.uri);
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
