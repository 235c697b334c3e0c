import { compact, last } from 'es-toolkit';
import { leaveOutFields, type SentChange } from '@/client/graphql';
import type { EventURI, UpdateEventInput } from '@/client/graphql/documents';
import { type CalendarEvent, type EventClient, ReplannedError, type SavedValues } from '@/client/models';
import { RecurrenceRange } from '@/config';
import { getAccountTimezone } from '@/config/user-time';
import { DAYS_IN_WEEK, isSameEnd, MS_IN_DAY, moveRule, type SeriesEnd } from '@/foundation/dates';
import { getUsualTimes, moveSeries, placeOnDay } from '@/offline/backend/editing';
import {
  buildSchedule,
  findNearest,
  getRemainingCount,
  type Series,
  toClockDay,
  toEndless,
  toSeriesDay,
} from '@/offline/backend/recurrence';
import {
  findInParts,
  findNextInParts,
  type KnownBefore,
  listParts,
  type SentRule,
} from '@/offline/moved-events';
import { getEventUri, getRange, renameEvent, renameTime } from './change-subject';
import { type GivingWay, isOvertaken } from './give-way';
import { joinWhole } from './join-whole';

/** Of a change of a series, or of its later part. */
interface SentSeries {
  newUID?: string;
  base?: Partial<SavedValues>;
  event?: Partial<UpdateEventInput>;
  /** Of the named time alone. */
  ownTimes?: Partial<UpdateEventInput>;
  recurrenceInput?: SentRule;
  turnInput?: SentRule;
}

interface Place {
  /** From which a series is changed. */
  start: string;
  /** One of its times that stands for the one which the change names. */
  model: string;
}

/** One of the series that the change is about. */
interface Target extends Place {
  series: CalendarEvent;
  hasNamed: boolean;
}

interface Reach extends GivingWay {
  ask: (time: EventURI) => Promise<CalendarEvent | null | undefined>;
  /** Of the server alone. */
  client: EventClient;
  known: KnownBefore;
  /** With what others have given to one of its times and to all of the series. */
  join: (change: SentChange, time: CalendarEvent, series: CalendarEvent) => Promise<SentChange>;
}

/** In a rule of some days of the week, each comes well within this. */
const LONGEST_RHYTHM_MS = 70 * MS_IN_DAY;

/** Of a series on Tuesdays and Fridays, a Friday has to stand for a Friday. */
function findModel(series: Series, start: string, named: string): string {
  const timezone = getAccountTimezone();
  const toWeekday = (time: string | number) => new Date(toSeriesDay(time, series, timezone)).getUTCDay();
  const first = Date.parse(start);
  const near = buildSchedule(series, timezone).between(first, first + LONGEST_RHYTHM_MS, DAYS_IN_WEEK);
  const model = near.find((time) => toWeekday(time) === toWeekday(named));
  return model === undefined ? start : new Date(model).toISOString();
}

/** The end of a series, or of its later part: once the change has given it other times, and before. */
function getEnds(series: Series, { start, model }: Place, { newUID, event = {} }: SentSeries) {
  const timezone = getAccountTimezone();
  const count = getRemainingCount(series, Date.parse(start), timezone);
  const recurrence = series.recurrence && { ...series.recurrence, ...(newUID && { count }) };
  const { from, to, fullDay } = event;
  if (!from || !to) return [recurrence];
  const times = { from, to, fullDay: Boolean(fullDay) };
  const changed = { ...series, ...(newUID && { from: start }), recurrence };
  const isFirst = Boolean(newUID) && model === start;
  const { series: moved } = moveSeries(changed, Date.parse(model), times, timezone, { isFirst });
  return [moved.recurrence, recurrence];
}

type Times = Partial<Pick<UpdateEventInput, 'from' | 'to' | 'fullDay'>>;

const getDay = (time: string, { fullDay }: Times) =>
  toClockDay(time, { fullDay: Boolean(fullDay) }, getAccountTimezone());

/** The change as the person would have made it at a time that comes so many days later. */
function moveByDays(change: SentSeries, days: number): SentSeries {
  const { base, event, recurrenceInput } = change;
  if (!event?.from || days === 0) return change;
  const distance = days * MS_IN_DAY;
  const move = <T extends Times>(times: T): T => {
    const { from, to, fullDay } = times;
    if (!from || !to) return times;
    const day = getDay(from, times) + distance;
    return { ...times, ...placeOnDay({ from, to, fullDay: Boolean(fullDay) }, day, getAccountTimezone()) };
  };
  const day = getDay(event.from, event);
  const rule = recurrenceInput?.recurrence;
  return {
    ...change,
    base: base && move(base),
    event: move(event),
    recurrenceInput: rule ? { recurrence: moveRule(rule, day, day + distance) } : recurrenceInput,
  };
}

const withEnd = (input: SentRule | undefined, end: SeriesEnd | null | undefined) =>
  input?.recurrence ? { recurrence: { ...input.recurrence, until: end?.until, count: end?.count } } : input;

/**
 * For a change of several times of a series. Others may have made series of their own of some of these meanwhile, may have
 * ended it, or taken out the very time that the change names: the others are still meant. Gives what each of the series gets,
 * each with the end that it has by now.
 */
export async function reachParts(
  change: SentChange,
  { ask, client, known, onGivenWay, join, ...waited }: Reach,
): Promise<SentChange[]> {
  const { variables } = change;
  const { newUID, base, event, recurrenceInput }: SentSeries = variables;
  const uri = getEventUri(variables);
  const { recurrenceID, calendar } = uri;
  if (!recurrenceID) return [change];
  const parts = await listParts(client, uri, { ...known, onDoubt: onGivenWay });
  const named = findInParts(parts, recurrenceID);
  const first = named ?? findNextInParts(parts, recurrenceID);
  const isForAll = getRange(variables) === RecurrenceRange.ALL;
  const position = isForAll ? 0 : parts.findIndex(({ series }) => series.uid === first?.uid);
  if (position < 0) return [change];
  const reached = parts.slice(position).map(({ series }): Target => {
    const start = series.uid === first?.uid ? first.recurrenceID : series.from;
    const hasNamed = series.uid === named?.uid;
    const model = hasNamed || !event?.from ? start : findModel(series, start, recurrenceID);
    return { series, start, model, hasNamed };
  });

  const timezone = getAccountTimezone();
  const before = await known.readSeries?.();
  // The open time may have had hours of its own.
  const usual = before && { ...getUsualTimes(before, recurrenceID, timezone), fullDay: before.fullDay };
  const asked: SentSeries = event?.from && usual ? { ...variables, base: { ...base, ...usual } } : variables;

  /** With the hours that others have given to that series. */
  const joinAt = ({ series, model, hasNamed }: Target): Promise<SentChange> => {
    const start = Date.parse(model);
    // The change goes on from where they had moved it before, and gives way to a move since.
    const former = before && isOvertaken(series, waited) && findNearest(toEndless(before), start, timezone);
    const days = hasNamed ? 0 : Math.round(((former || start) - Date.parse(recurrenceID)) / MS_IN_DAY);
    const sent = renameTime({ ...moveByDays(asked, days) }, recurrenceID, model);
    const time = {
      ...series,
      ...getUsualTimes(series, model, timezone),
      recurrenceID: model,
      isVirtual: true,
    };
    return join({ ...change, variables: sent }, time, series);
  };

  if (parts.some(({ series }) => series.uid === newUID)) {
    // An earlier attempt has made that series, after it had changed the later ones: these are only looked at once more, for
    // what it has left to others there.
    const kept = await Promise.all(reached.map(joinAt));
    return kept.slice(0, 1);
  }

  // What was chosen for one series cannot be told of several: where it ends, or that a single event is left.
  const rule = recurrenceInput?.recurrence;
  const place = { start: recurrenceID, model: recurrenceID };
  const isEndKept = rule && before && getEnds(before, place, variables).some((end) => isSameEnd(end, rule));
  if (reached.length > 1 && !isEndKept && rule !== undefined) onGivenWay?.();
  const targets = rule === null ? reached.filter(({ hasNamed }) => hasNamed) : reached;

  const toRequest = async (target: Target, index: number): Promise<SentChange> => {
    const { series, start, model, hasNamed } = target;
    const { uid, fullDay } = series;
    const kept = await joinAt(target);
    const followed: SentSeries = kept.variables;
    const { from, to } = followed.event ?? {};
    const isOnOtherDay = getDay(model, { fullDay }) !== getDay(recurrenceID, { fullDay });
    // All of a later one is meant: it needs no split.
    const isWhole = newUID !== undefined && index > 0;
    const [end, ...ends] = getEnds(series, target, followed);
    const sent = {
      ...renameEvent(kept.variables, isWhole ? newUID : uri.uid, uid),
      // The move of all has taken its own day from it.
      ...(followed.ownTimes && from && isOnOtherDay && { ownTimes: { ...followed.ownTimes, from, to } }),
      ...(newUID && { oldUri: { uid, calendar, recurrenceID: start } }),
      ...((isEndKept || reached.length > 1) && {
        recurrenceInput: withEnd(followed.recurrenceInput, end),
        turnInput: withEnd(followed.turnInput, last(ends) ?? end),
      }),
    };
    const newest = hasNamed ? await ask({ uid, calendar, recurrenceID: start }) : series;
    const needless = [...(isWhole ? ['split'] : []), ...(hasNamed ? [] : ['own'])];
    return {
      mutation: leaveOutFields(kept.mutation, needless),
      variables: joinWhole(sent, newest ?? series),
    };
  };
  if (targets.length === 0) return [change];

  const requests = await Promise.all(
    targets.map((target, index) =>
      toRequest(target, index).catch((error: unknown) => {
        if (!(error instanceof ReplannedError)) throw error;
        return undefined;
      }),
    ),
  );
  const left = compact(requests);
  if (left.length === 0) throw new ReplannedError();
  if (left.length < requests.length) onGivenWay?.();
  return left;
}
