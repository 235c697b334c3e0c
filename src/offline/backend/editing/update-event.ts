import { MS_IN_DAY } from '@/foundation/dates';
import { RecurrenceRange } from '../api/enums';
import type { UpdateEventInput } from '../api/event-inputs';
import { toEpochMs, toIsoDateTime, withTimeOfDay } from '../dates/zoned-dates';
import { MasterUpdateAsSingleError } from '../errors/recurrence-errors';
import type { EventRecord } from '../events/event-record';
import { getLengthMs, isTimeOfDayChanged } from '../events/event-tests';
import type { EventUri } from '../events/event-uri';
import type { EventPatch } from '../patches/apply-patches';
import { callLinkPatch } from '../patches/call-link-patch';
import { type ExtraPatches, extraPatchesOf } from '../patches/extra-patches';
import { updateInputPatch } from '../patches/update-input-patch';
import { keepLastDay } from '../recurrence/keep-last-day';
import { changeWithCopy } from './change-with-copy';
import { chooseRange } from './choose-range';
import { getOrMakeOverride } from './create-override';
import type { EventTransaction } from './event-transaction';
import { createSeriesUid, splitSeries } from './split-series';
import { getTimesOnDay } from './times-on-day';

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
  const [changed = record] = await events.patchWithValidate([record], toPatches(events, update));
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

/** The series stays on its dates, at the new time of day and of the new length. */
function moveTimeOfDay(master: EventRecord, input: UpdateEventInput, timezone: string): UpdateEventInput {
  const { fullDay } = master;
  const start = toEpochMs(input.from ?? master.from);
  let end = start + master.toTs - master.fromTs;
  if (input.to) end = input.from ? toEpochMs(input.to) : withTimeOfDay(master.to, input.to, timezone);
  const times = {
    from: toIsoDateTime(start, timezone),
    to: toIsoDateTime(end, timezone),
    fullDay: input.fullDay ?? fullDay,
  };
  return { ...input, ...getTimesOnDay(times, master.from, master, timezone) };
}

/** Exceptions were made for the old time of day, and go with it. */
function restartSeriesPatch(master: EventRecord, timezone: string): EventPatch {
  return (record) => ({
    ...record,
    recurrence: record.recurrence && {
      ...record.recurrence,
      until: keepLastDay(master, record, timezone),
      exdates: [],
    },
  });
}

/** Ends an event as many days later or earlier as the input makes an occurrence of it longer or shorter. */
function changeDays(master: EventRecord, { from, to }: UpdateEventInput, timezone: string): EventRecord {
  if (!from || !to) return master;
  const days = Math.round((getLengthMs({ from, to }) - getLengthMs(master)) / MS_IN_DAY);
  return days === 0 ? master : { ...master, to: toIsoDateTime(master.toTs + days * MS_IN_DAY, timezone) };
}

async function updateSeries(events: EventTransaction, uri: EventUri, update: Update): Promise<EventRecord> {
  const master = await events.getEventRecurrenceMasterUnsafe(uri);
  if (master.recurrenceKind !== 'master') return updateRecord(events, master, update);

  const chain = await events.findChain(uri);
  const overrides = chain.filter(({ oid }) => oid !== master.oid);
  const { timezone } = events.moment;
  if (isTimeOfDayChanged(master, update.input, timezone)) {
    await events.remove(overrides);
    const input = moveTimeOfDay(master, update.input, timezone);
    const patches = [...toPatches(events, { ...update, input }), restartSeriesPatch(master, timezone)];
    const [changed = master] = await events.patchWithValidate([master], patches);
    return changed;
  }

  // The dates belong to the occurrence that was edited, and overrides have times of their own.
  const { from: _from, to: _to, fullDay: _fullDay, ...input } = update.input;
  const series = changeDays(master, update.input, timezone);
  const patches = toPatches(events, { ...update, input });
  const [changed = master] = await events.patchWithValidate([series, ...overrides], patches);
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
  const { uri } = request;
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
  const newUri = { eventUID: newUid, calendarUID: calendarID };
  return changeWithCopy(events, newUri, (target) => updateSeries(events, target, update));
}
