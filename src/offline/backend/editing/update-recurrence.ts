import { getTurn, hasSameDays, MS_IN_DAY } from '@/foundation/dates';
import type { UpdateEventRecurrenceInput } from '../api/schema.generated';
import type { WallClock } from '../dates/wall-clock';
import { toEpochMs, toIsoUtcSeconds } from '../dates/zoned-dates';
import { EventNotFoundError } from '../errors/not-found-errors';
import type { EventRecord } from '../events/event-record';
import type { EventUri } from '../events/event-uri';
import { applyPatches } from '../patches/apply-patches';
import { recurrenceInputPatch } from '../patches/recurrence-patches';
import { resetResponsesPatch } from '../patches/reset-responses-patch';
import { toRuleInterval } from '../recurrence/day-rule';
import { normalizeFreq } from '../recurrence/normalize-recurrence';
import { getPeriodStart, toPeriod } from '../recurrence/period';
import { buildSchedule, LONGEST_PAUSE_MS, toSeriesDay } from '../recurrence/schedule';
import { changeWithCopy } from './change-with-copy';
import type { EventTransaction } from './event-transaction';
import { type Chain, findOccurrence, findSeries, type Occurrence } from './find-occurrence';
import { moveExdates } from './move-series';
import { getUsualTimes, placeOnDay } from './times-on-day';

const LONGEST_SEARCH = 100;

const takesPlaceAt = (master: EventRecord, start: number, timezone: string) =>
  findOccurrence({ master, overrides: [] }, start, timezone) !== undefined;

/**
 * "Every second week", chosen in a week that the series would leave out, begins a week later: the person saw it on that
 * date.
 */
function startInStep(master: EventRecord, start: number, timezone: string): EventRecord {
  const freq = normalizeFreq(master.recurrence?.freq ?? '');
  const skippable = Math.min(master.recurrence?.interval ?? 1, LONGEST_SEARCH) - 1;
  const firstDay = toSeriesDay(master.from, master, timezone);
  const beginOn = (day: WallClock) => ({ ...master, ...placeOnDay(master, day, timezone) });
  const later = Array.from({ length: Math.max(0, skippable) }, (_, index) =>
    getPeriodStart(toPeriod(firstDay, freq) + index + 1, freq),
  );
  const day = [firstDay, ...later].find((first) => takesPlaceAt(beginOn(first), start, timezone));
  return day === undefined ? master : beginOn(day);
}

/** Lest days that the rule leaves out come back with the next rule. */
function startOnFirst(master: EventRecord, timezone: string): EventRecord {
  const start = toEpochMs(master.from);
  const [first] = buildSchedule(master, timezone).between(start, start + LONGEST_PAUSE_MS, 1);
  if (first === undefined || first === start) return master;
  return { ...master, ...placeOnDay(master, toSeriesDay(first, master, timezone), timezone) };
}

/**
 * The same series by clocks that show the next day, or the one before: all that belongs to a day goes along. Nothing for
 * another change of the rule.
 */
function turnSeries(
  { master, overrides }: Chain,
  { recurrence: rule }: UpdateEventRecurrenceInput,
  timezone: string,
): { series: Chain; turn: (start: number) => number } | undefined {
  const days = master?.recurrence && rule ? getTurn(master.recurrence, rule) : 0;
  if (!master?.recurrence || days === 0) return undefined;
  const place = (start: number) =>
    placeOnDay(master, toSeriesDay(start, master, timezone) + days * MS_IN_DAY, timezone);
  const turn = (start: number) => toEpochMs(place(start).from);
  const recurrence = { ...master.recurrence, ...moveExdates(master.recurrence, place) };
  const turned = { ...master, ...place(master.fromTs), recurrence };
  const turnedOverrides = overrides.map((override) =>
    applyPatches(override, [{ recurrenceID: toIsoUtcSeconds(turn(override.recurrenceIdTs)) }]),
  );
  return { series: { master: turned, overrides: turnedOverrides }, turn };
}

function namesSameDays(
  { recurrence: former }: EventRecord,
  { recurrence: rule }: UpdateEventRecurrenceInput,
) {
  if (!former || !rule || former.freq !== rule.freq || !hasSameDays(former, rule)) return false;
  return toRuleInterval(former.interval) === toRuleInterval(rule.interval);
}

/** What was changed or taken out by itself stays so on the days that the new rule has, too. */
async function changeRule(
  events: EventTransaction,
  uri: EventUri,
  input: UpdateEventRecurrenceInput,
): Promise<EventRecord> {
  const { timezone } = events.moment;
  const stored = await findSeries(events, uri);
  events.remove(stored.overrides);
  // A rule that comes before the new times is the old one by other clocks. What comes after them was chosen anew.
  const turned = events.changes.isPlaced(uri) ? undefined : turnSeries(stored, input, timezone);
  const series = turned?.series ?? stored;
  const { master, overrides } = series;
  if (!master) throw new EventNotFoundError(uri);
  if (turned && uri.recurrenceID) events.changes.notePlace(uri, turned.turn(toEpochMs(uri.recurrenceID)));
  const { exdates, gaps } = master.recurrence ?? {};
  // Another rule may have a time where the old one had none.
  const areGapsKept = Boolean(turned) || namesSameDays(master, input);
  const gone = areGapsKept ? exdates : exdates?.filter((exdate) => !gaps?.includes(exdate));
  const named = !turned && uri.recurrenceID && findOccurrence(series, uri.recurrenceID, timezone);
  const ruled = applyPatches(master, [recurrenceInputPatch(input)]);
  const inStep = (record: EventRecord) =>
    startOnFirst(named ? startInStep(record, named.start, timezone) : record, timezone);
  const changed = events.change(ruled, [inStep, resetResponsesPatch]);
  const stays = (start: string | number) => takesPlaceAt(changed, toEpochMs(start), timezone);
  const recurrence = changed.recurrence && {
    ...changed.recurrence,
    exdates: gone?.filter(stays) ?? [],
    gaps: areGapsKept ? gaps : null,
  };
  const rest = overrides.filter(({ recurrenceIdTs }) => stays(recurrenceIdTs));
  events.put([{ ...changed, recurrence }, ...rest.map((override) => ({ ...override, recurrence }))]);
  return { ...changed, recurrence };
}

/** The one event that is left is the one that the uri names, as it was on that day. */
async function endRepeats(events: EventTransaction, uri: EventUri): Promise<EventRecord> {
  const { timezone } = events.moment;
  const series = await findSeries(events, uri);
  const { master, overrides } = series;
  const named: Occurrence | undefined = uri.recurrenceID
    ? findOccurrence(series, uri.recurrenceID, timezone)
    : master && { start: master.fromTs };
  // It may take place elsewhere by now, and would be there twice.
  if (!master || !named) throw new EventNotFoundError(uri);
  const event = named.override ?? { ...master, ...getUsualTimes(master, named.start, timezone) };
  events.remove(overrides);
  const single = (record: EventRecord) => ({ ...record, recurrence: null, recurrenceID: null });
  return events.change(event, [single, resetResponsesPatch]);
}

/** Gives the event another rule, or makes a series a single event. */
export function updateEventRecurrence(
  events: EventTransaction,
  uri: EventUri,
  input: UpdateEventRecurrenceInput,
): Promise<EventRecord> {
  return changeWithCopy(events, events.changes.followMoves(uri), (target) =>
    input.recurrence ? changeRule(events, target, input) : endRepeats(events, target),
  );
}
