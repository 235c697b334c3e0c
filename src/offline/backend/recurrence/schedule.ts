import { range } from 'es-toolkit';
import { Frequency, RRule } from 'rrule';
import { MS_IN_DAY, MS_IN_HOUR } from '@/foundation/dates';
import {
  fromWallClock,
  getWallTimeOfDay,
  startOfWallDay,
  toWallClock,
  type WallClock,
} from '../dates/wall-clock';
import { type Instant, readWallClock, toEpochMs, toFullDayTimestamp } from '../dates/zoned-dates';
import type { EventRecord } from '../events/event-record';
import { type DayRule, toDayRule } from './day-rule';
import { getOccurrencesPerPeriod } from './occurrences-per-period';
import { getPeriodStart, toPeriod } from './period';

/** What the expansion reads of an event record. */
export type Series = Pick<EventRecord, 'from' | 'to' | 'fullDay' | 'recurrence'>;

/** The starts of a series' occurrences, exceptions left out. */
export interface Schedule {
  /** In time order, both ends included. */
  between(from: number, to: number, take?: number): number[];
}

interface Rule {
  days: DayRule;
  start: WallClock;
  count: number | null;
  until: WallClock | null;
}

/** Rules that skip years (29 February, a fifth Monday) come round well within this. */
export const LONGEST_PAUSE_MS = 40 * 366 * MS_IN_DAY;

/** More than a clock change can move an occurrence. */
const WALL_CLOCK_SLACK = MS_IN_DAY;

/**
 * What was changed or taken out of a series by itself is named by the clocks of whoever did so. Where summer time comes at
 * another time of the year, or never, the series is an hour or two off: less than this.
 */
export const CLOCKS_APART_MS = 3 * MS_IN_HOUR;
/** By half hours. */
const CLOCK_SHIFTS_MS = range(-2 * MS_IN_HOUR, CLOCKS_APART_MS, MS_IN_HOUR / 2);

function toLibraryRule({ days, start, count, until }: Rule): RRule {
  const options = {
    freq: Frequency[days.freq],
    interval: days.interval,
    wkst: RRule.MO,
    dtstart: new Date(start),
    byweekday: days.weekdays,
    bymonthday: days.monthdays,
    bymonth: days.months,
    count,
    until: until === null ? null : new Date(until),
  };
  return new RRule(options, true);
}

/**
 * The library notices the end of a window only at an occurrence beyond it. A rule without any ("each 30 February",
 * from somebody's invitation) would keep it searching until the year 9999. So the interval, which it reads twice
 * a step, turns into the zero that makes it stop.
 */
function stopAfterPeriods(rule: RRule, periods: number): void {
  const { interval } = rule.options;
  let reads = 0;
  Object.defineProperty(rule.options, 'interval', {
    get: () => {
      reads += 1;
      return reads < 2 * periods ? interval : 0;
    },
  });
}

/** The same rule, begun in the last period before the window: a series may have been running for years. */
function skipTo(rule: Rule, from: WallClock): Rule | null {
  const { days, start, count } = rule;
  const { freq, interval } = days;
  const firstPeriod = toPeriod(start, freq);
  const steps = Math.floor((toPeriod(from, freq) - firstPeriod) / interval);
  if (steps <= 0) return rule;

  const skipped: Rule = {
    ...rule,
    start: getPeriodStart(firstPeriod + steps * interval, freq) + getWallTimeOfDay(start),
  };
  if (count === null) return skipped;

  const perPeriod = getOccurrencesPerPeriod(days);
  if (perPeriod === null) return rule;
  const inFirstPeriod = toLibraryRule({ ...rule, until: getPeriodStart(firstPeriod + 1, freq) - 1 }).all()
    .length;
  const left = count - inFirstPeriod - (steps - 1) * perPeriod;
  return left > 0 ? { ...skipped, count: left } : null;
}

/** The zone whose days the series is counted in. A full-day event belongs to a date, wherever one looks from. */
export function getSeriesTimezone({ fullDay }: Pick<Series, 'fullDay'>, timezone: string): string {
  return fullDay ? 'UTC' : timezone;
}

/** The day that the clocks of the event show at a moment. */
export function toClockDay(moment: Instant, event: Pick<Series, 'fullDay'>, timezone: string): WallClock {
  return startOfWallDay(toWallClock(toEpochMs(moment), getSeriesTimezone(event, timezone)));
}

/**
 * The day on which a series counts one of its times: it has at most one a day. Whoever named that time may have other
 * clocks, by which it lies beyond midnight: half past midnight is the evening before in a series that stands at 23:30 here.
 */
export function toSeriesDay(
  start: Instant,
  series: Pick<Series, 'from' | 'fullDay'>,
  timezone: string,
): WallClock {
  if (series.fullDay) return toClockDay(start, series, timezone);
  const usual = getWallTimeOfDay(readWallClock(series.from, timezone));
  const named = toEpochMs(start);
  const isUsual = (shift: number) => getWallTimeOfDay(toWallClock(named - shift, timezone)) === usual;
  const shift = isUsual(0) ? 0 : CLOCK_SHIFTS_MS.find(isUsual);
  return toClockDay(named - (shift ?? 0), series, timezone);
}

/** No occurrence starts later. */
export function toUntil({ fullDay, recurrence }: Series, timezone: string): WallClock | null {
  if (!recurrence?.until) return null;
  const until = toEpochMs(recurrence.until);
  const wallClock = toWallClock(until, timezone);
  if (!fullDay) return wallClock;
  // The end of 4 June in New York is already 5 June in Greenwich, but names the 4th. Midnight in Moscow is still the
  // day before in Greenwich, but names the day that begins.
  const day = toFullDayTimestamp(until, timezone);
  return day === wallClock ? day : Math.min(until, day);
}

/** The series as its rule has it, with what was taken out of it. */
export function withoutExceptions<S extends Series>(series: S): S {
  return { ...series, recurrence: series.recurrence && { ...series.recurrence, exdates: [] } };
}

/** Whether the series has a time on that day, or had one that was taken out. */
export function isDayOfSeries(series: Series, moment: Instant, timezone: string): boolean {
  return findStartOnDay(withoutExceptions(series), moment, timezone) !== undefined;
}

/** The moment after which no occurrence starts; null for a series that says no end. */
export function getLastStart(series: Series, timezone: string): number | null {
  const until = toUntil(series, timezone);
  return until === null ? null : fromWallClock(until, getSeriesTimezone(series, timezone));
}

export function buildSchedule(series: Series, timezone: string): Schedule {
  const { recurrence } = series;
  if (!recurrence) return { between: () => [] };

  const seriesTimezone = getSeriesTimezone(series, timezone);
  const start = readWallClock(series.from, seriesTimezone);
  const exceptions = new Set(recurrence.exdates?.map(toEpochMs));
  const isTakenOut = (occurrence: number) =>
    CLOCK_SHIFTS_MS.some((shift) => exceptions.has(occurrence + shift));
  const wholeRule: Rule = {
    days: toDayRule(recurrence, start),
    start,
    count: recurrence.count || null,
    until: toUntil(series, timezone),
  };

  return {
    between(from, to, take = Number.POSITIVE_INFINITY) {
      const windowStart = toWallClock(from, seriesTimezone) - WALL_CLOCK_SLACK;
      const windowEnd = toWallClock(to, seriesTimezone) + WALL_CLOCK_SLACK;
      const rule = skipTo(wholeRule, windowStart);
      if (!rule || rule.start > windowEnd || take <= 0) return [];

      const { freq, interval } = rule.days;
      const libraryRule = toLibraryRule(rule);
      const periods = Math.floor((toPeriod(windowEnd, freq) - toPeriod(rule.start, freq)) / interval) + 1;
      stopAfterPeriods(libraryRule, periods);

      const found: number[] = [];
      libraryRule.between(new Date(windowStart), new Date(windowEnd), true, (date) => {
        const occurrence = fromWallClock(date.getTime(), seriesTimezone);
        if (occurrence >= from && occurrence <= to && !isTakenOut(occurrence)) found.push(occurrence);
        return found.length < take;
      });
      return found;
    },
  };
}

/** Where the series takes place on the day of that moment. */
export function findStartOnDay(series: Series, moment: Instant, timezone: string): number | undefined {
  const day = toSeriesDay(moment, series, timezone);
  const seriesTimezone = getSeriesTimezone(series, timezone);
  const [from, to] = [fromWallClock(day, seriesTimezone), fromWallClock(day + MS_IN_DAY, seriesTimezone)];
  return buildSchedule(series, timezone).between(from, to - 1, 1)[0];
}
