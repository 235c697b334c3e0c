import { last } from 'es-toolkit';
import { DAYS_IN_WEEK, followMove, MS_IN_DAY, moveRule, movesAlone, turnNights } from '@/foundation/dates';
import { RecurrenceFreq } from '../api/enums';
import type { Recurrence } from '../api/schema.generated';
import { fromWallClock, getWallTimeOfDay, startOfWallDay, type WallClock } from '../dates/wall-clock';
import { readWallClock, toEpochMs, toIsoUtcSeconds } from '../dates/zoned-dates';
import type { EventRecord, StoredRecurrence } from '../events/event-record';
import { toDayRule, toRuleInterval } from '../recurrence/day-rule';
import { keepLastDay } from '../recurrence/keep-last-day';
import { normalizeFreq } from '../recurrence/normalize-recurrence';
import { toPeriod } from '../recurrence/period';
import {
  buildSchedule,
  getSeriesTimezone,
  LONGEST_PAUSE_MS,
  type Series,
  toSeriesDay,
  withoutExceptions,
} from '../recurrence/schedule';
import { placeOnDay, type Times } from './times-on-day';

interface MovedSeries<R> {
  series: Times & { recurrence?: R | null };
  /** What has become of another of its times. */
  move: (start: number) => Omit<Times, 'fullDay'>;
  /** By what start the series calls the one that has moved. */
  slot: string;
}

type Move = MovedSeries<unknown>['move'];

interface MoveOptions {
  /** The starts of other times that have records of their own. */
  apart?: readonly number[];
  /** The series is the later part of another one, and begins with the time that moves. */
  isFirst?: boolean;
}

const toExdate = ({ from }: Pick<EventRecord, 'from'>) => toIsoUtcSeconds(from);

/** The times that a series leaves out, once it has others. */
export function moveExdates({ exdates, gaps }: Pick<StoredRecurrence, 'exdates' | 'gaps'>, move: Move) {
  const moveAll = (starts?: string[] | null) => starts?.map((start) => toExdate(move(toEpochMs(start))));
  return { exdates: moveAll(exdates), gaps: moveAll(gaps) };
}

const MS_IN_WEEK = DAYS_IN_WEEK * MS_IN_DAY;

/** No rule names more days than a month has. */
const MOST_DAYS_IN_RULE = 31;

/** Four years of working days: a later end is as good as none. */
const MOST_DAYS_TO_END = 1000;

/** Between one second Tuesday and the next. */
const MONTH_OF_WEEKS_MS = 5 * MS_IN_WEEK;

/**
 * "Every second week on Tuesdays and Fridays" has both in the same week. When a Friday becomes the next Monday, the
 * Tuesdays have to change weeks, too: by so many, and back again when it returns.
 */
function countWeeksToStep(rule: Recurrence, from: WallClock, to: WallClock): number {
  const isOfSeveral = normalizeFreq(rule.freq) === RecurrenceFreq.WEEKLY && (rule.weekdays?.length ?? 0) > 1;
  if (!isOfSeveral || (to - from) % MS_IN_WEEK === 0) return 0;
  const distance = toPeriod(to, RecurrenceFreq.WEEKLY) - toPeriod(from, RecurrenceFreq.WEEKLY);
  return distance % toRuleInterval(rule.interval);
}

/**
 * "The second Tuesday" that became "the third Wednesday" moves by another number of days in other months, and so does the
 * 20th that became the 3rd: gives the day of the new rule that is nearest.
 */
function createDaySearch(series: Series, to: WallClock, timezone: string): (day: WallClock) => WallClock {
  const { recurrence } = series;
  const freq = normalizeFreq(recurrence?.freq ?? '');
  const isByMonths = freq === RecurrenceFreq.MONTHLY || freq === RecurrenceFreq.YEARLY;
  if (!recurrence || !isByMonths) return (day) => day;
  // The start, which may be all that names the date, is put before the days that are looked for.
  const { monthdays, months } = toDayRule(recurrence, to);
  const isMoved = (date: number) => date < 0 || date === new Date(to).getUTCDate();
  const everyTime = {
    ...recurrence,
    monthdays: recurrence.weekdays?.length ? monthdays : monthdays?.filter(isMoved),
    months,
    interval: 1,
    count: null,
    until: null,
    exdates: [],
  };
  return (day) => {
    const early = placeOnDay(series, day - 2 * MOST_DAYS_IN_RULE * MS_IN_DAY, timezone);
    // In a month that begins on another weekday, the new day may be a whole week away.
    const moved = { ...series, ...early, recurrence: everyTime };
    const near = listDays(moved, day - MS_IN_WEEK, day + MS_IN_WEEK, timezone);
    return near.sort((a, b) => Math.abs(a - day) - Math.abs(b - day))[0] ?? day;
  };
}

const getTimeOfDay = ({ from }: Times, timezone: string) => getWallTimeOfDay(readWallClock(from, timezone));

/** The days on which a series takes place, from one day to another. */
function listDays(series: Series, from: WallClock, to: WallClock, timezone: string, take?: number) {
  const toInstant = (day: WallClock) => fromWallClock(day, getSeriesTimezone(series, timezone));
  return buildSchedule(series, timezone)
    .between(toInstant(from), toInstant(to + MS_IN_DAY) - 1, take)
    .map((start) => toSeriesDay(start, series, timezone));
}

const listFirstDays = (series: Series, timezone: string, take?: number) => {
  const first = toSeriesDay(series.from, series, timezone);
  return listDays(series, first, first + LONGEST_PAUSE_MS, timezone, take);
};

/** With it, as many times take place as before. Days on which nothing does count, too. */
function keepCount(former: Series, series: Series, timezone: string): number | null {
  if (!former.recurrence?.count) return null;
  const first = toSeriesDay(series.from, series, timezone);
  const end = last(listFirstDays(series, timezone, listFirstDays(former, timezone).length)) ?? first;
  return listDays(withoutExceptions(series), first, end, timezone).length;
}

/** A series one of whose times becomes another one: the rest goes along, on its days and at the same time of day. */
export function moveSeries<R extends StoredRecurrence>(
  master: Times & { recurrence?: R | null },
  occurrence: number,
  times: Times,
  timezone: string,
  { apart = [], isFirst = false }: MoveOptions = {},
): MovedSeries<R> {
  const { recurrence } = master;
  const { fullDay } = times;
  const toDay = (start: number) => toSeriesDay(start, master, timezone);
  const placeOn = (day: WallClock) => placeOnDay(times, day, timezone);
  const [from, start] = [toDay(occurrence), toDay(toEpochMs(master.from))];
  const to = startOfWallDay(readWallClock(times.from, getSeriesTimezone(times, timezone)));
  if (!recurrence || from === to) {
    const first = placeOn(start);
    const until = keepLastDay(master, { ...first, fullDay }, timezone);
    const move = (other: number) => placeOn(toDay(other));
    const moved = recurrence && { ...recurrence, until, ...moveExdates(recurrence, move) };
    return { series: { ...first, fullDay, recurrence: moved }, move, slot: move(occurrence).from };
  }

  const isTimed = !fullDay && !master.fullDay;
  const nights = isTimed
    ? turnNights(recurrence, from + getTimeOfDay(master, timezone), to + getTimeOfDay(times, timezone))
    : undefined;
  const weeks = nights ? 0 : countWeeksToStep(recurrence, from, to);
  if (weeks !== 0) {
    const week = { ...placeOn(from + weeks * MS_IN_WEEK), fullDay };
    const inStep = moveSeries(master, occurrence, week, timezone);
    const toStep = (other: number) => toEpochMs(inStep.move(other).from);
    const moved = moveSeries(inStep.series, toStep(occurrence), times, timezone, {
      apart: apart.map(toStep),
      isFirst,
    });
    return { ...moved, move: (other) => moved.move(toStep(other)) };
  }

  const follow = nights ? (day: WallClock) => day + to - from : followMove(recurrence, from, to);
  const rule = nights ?? moveRule(recurrence, from, to);
  const findDay = createDaySearch({ ...times, recurrence: rule }, to, timezone);
  const everyTime = withoutExceptions(master);
  // On its new day may be one that is not as all the others, and stays. Then the moved one is an exception to its former day.
  const isAlone = !nights && movesAlone(recurrence, from, to);
  const isException = isAlone && apart.some((other) => toDay(other) === to);
  const moveDay = (day: WallClock) => {
    if (isException) return day;
    const followed = follow(day);
    return isAlone || day === from || followed === day ? followed : findDay(followed);
  };
  const move = (other: number) => placeOn(toDay(other) === from ? to : moveDay(toDay(other)));

  // "From Monday to Friday" then says when the series takes place, whichever days it had before.
  const isBegunThere = isFirst && isAlone && !isException;

  // The Wednesday that becomes a Sunday may be the first from then on, or the last.
  const mostDays = recurrence.count || (recurrence.until ? MOST_DAYS_TO_END : MOST_DAYS_IN_RULE);
  const oldDays = listFirstDays(everyTime, timezone, mostDays);
  const newDays = oldDays.length > 0 ? oldDays.map(moveDay) : [follow(start)];
  const firstDay = isBegunThere ? to : Math.min(...newDays);
  const lastDay = Math.max(...newDays);
  const moveLastDay = (day: WallClock) => {
    const near = listDays(everyTime, day - MONTH_OF_WEEKS_MS, day + MONTH_OF_WEEKS_MS, timezone);
    if (isBegunThere) return Math.max(to, ...near);
    return near.length > 0 ? Math.max(...near.map(moveDay)) : follow(day);
  };
  const first = { ...placeOn(firstDay), fullDay };
  const until = keepLastDay(master, first, timezone, moveLastDay);
  const series = { ...first, recurrence: { ...rule, until, count: null, exdates: [] } };

  // The rule may have days for which the series had no time: before it began, after its end, and where the moved one was.
  const lastKnown = Math.max(...oldDays);
  const hasEnded = Boolean(recurrence.count) || oldDays.length < mostDays;
  const isBeforeBeginning = (day: WallClock) =>
    day <= lastKnown && day < start + Math.max(to - from, 0) + MS_IN_WEEK;
  const isAfterEnd = (day: WallClock) => hasEnded && day > lastKnown + Math.min(to - from, 0) - MS_IN_WEEK;
  const added = listDays(series, firstDay, lastDay, timezone).filter(
    (day) => !newDays.includes(day) && (isBeforeBeginning(day) || isAfterEnd(day)),
  );
  // Before the first time and after the last one there is none to change places with.
  const left = isAlone && !isException && listDays(everyTime, to, to, timezone).length === 0 ? [from] : [];
  const newGaps = [...new Set([...left, ...added])].map((day) => toExdate(placeOn(day)));
  const { exdates = [], gaps = [] } = moveExdates(recurrence, (other) => placeOn(moveDay(toDay(other))));
  const exceptions = isBegunThere
    ? { exdates: exdates.filter((exdate) => !gaps.includes(exdate)), gaps: [] }
    : { exdates: [...exdates, ...newGaps], gaps: [...gaps, ...newGaps] };
  const moved = { ...series, recurrence: { ...series.recurrence, ...exceptions } };
  const count = keepCount(master, moved, timezone);
  return {
    series: { ...moved, recurrence: { ...moved.recurrence, count } },
    move,
    slot: placeOn(isException ? from : to).from,
  };
}
