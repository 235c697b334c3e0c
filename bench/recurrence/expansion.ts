/*
 * Times how four ways of expanding recurrence rules count the occurrences of the same seven rules
 * in December 2026, once for each zone. Each is wrapped to one signature, rule and window in,
 * count out, so the timing loop can treat them alike. A wrapper starts from the plain rule, so
 * building or parsing the library's own form of it is part of the measured time. The totals are
 * compared as well, and a difference between libraries or rounds throws instead of giving a
 * result.
 */
import ICAL from 'ical.js';
import { Frequency, RRule, type Weekday } from 'rrule';
import { RRuleTemporal } from 'rrule-temporal';
import { buildSchedule } from '@/offline/backend/recurrence/schedule';
import type { BenchResult } from '../bench-result';
import { getMedian } from '../median';

const ROUNDS = 15;
const WARM_UP_ROUNDS = 2;

/**
 * A day used in the rules needs an entry here: without one the rrule wrapper finds no weekday and
 * builds its rule without `byweekday`.
 */
const WEEKDAYS: Record<string, Weekday> = { MO: RRule.MO, TU: RRule.TU, TH: RRule.TH };

interface Rule {
  freq: 'DAILY' | 'WEEKLY' | 'MONTHLY' | 'YEARLY';
  interval?: number;
  day?: string;
  offset?: number;
}

/** What people repeat. */
const RULES: Rule[] = [
  { freq: 'DAILY' },
  { freq: 'WEEKLY' },
  { freq: 'WEEKLY', day: 'TH' },
  { freq: 'WEEKLY', interval: 2 },
  { freq: 'MONTHLY' },
  { freq: 'MONTHLY', day: 'TU', offset: 2 },
  { freq: 'YEARLY' },
];

const ZONES = { 'Europe/Moscow': '+03:00', 'America/New_York': '-05:00' };
/** The second Tuesday of its month, five years before the month that is asked for. */
const START = '2021-12-14T09:30:00';

interface Window {
  zone: string;
  offset: string;
  from: Date;
  to: Date;
}

type Expand = (rule: Rule, window: Window) => number;

/** Each from the rule as its users keep it to the occurrences of the month. */
const libraries: Record<string, Expand> = {
  'calendar backend': ({ freq, interval, day, offset }, window) => {
    const weekdays = day ? [{ day, offset }] : null;
    // The window's offset fits the start as well because both lie in December. A start in July
    // would be an hour off in New York.
    const from = `${START}${window.offset}`;
    const series = { from, to: from, fullDay: false, recurrence: { freq, interval, weekdays } };
    return buildSchedule(series, window.zone).between(window.from.getTime(), window.to.getTime()).length;
  },
  'rrule with tzid': ({ freq, interval = 1, day, offset }, { zone, from, to }) => {
    const weekday = day ? WEEKDAYS[day] : undefined;
    const rule = new RRule({
      freq: Frequency[freq],
      interval,
      dtstart: new Date(`${START}Z`),
      tzid: zone,
      ...(weekday && { byweekday: [offset ? weekday.nth(offset) : weekday] }),
    });
    return rule.between(from, to, true).length;
  },
  'rrule-temporal': ({ freq, interval = 1, day, offset = '' }, { zone, from, to }) => {
    // The second Tuesday becomes `;BYDAY=2TU`. Without an offset the empty default leaves
    // `;BYDAY=TH`.
    const days = day ? `;BYDAY=${offset}${day}` : '';
    const start = START.replace(/[-:]/g, '');
    const rruleString = `DTSTART;TZID=${zone}:${start}\nRRULE:FREQ=${freq};INTERVAL=${interval}${days}`;
    return new RRuleTemporal({ rruleString }).between(from, to, true).length;
  },
  // Without zones, which it takes from a calendar file only: its clocks simply never change.
  'ical.js': ({ freq, interval = 1, day, offset = '' }, { from, to }) => {
    const parts = { freq, interval, ...(day && { byday: [`${offset}${day}`] }) };
    const iterator = ICAL.Recur.fromData(parts).iterator(ICAL.Time.fromDateTimeString(START));
    // These bounds are in UTC while the series runs on a bare clock. The count still holds,
    // because 09:30 is far enough from either edge: Moscow's window runs from 21:00 on 30 November
    // to 21:00 on 31 December and so takes in 31 daily occurrences.
    const [first, end] = [from, to].map((date) => ICAL.Time.fromJSDate(date, true));
    let found = 0;
    // The rules have no end, so only the comparison with the window's end stops the loop. It walks
    // from 2021 onwards, some 1,800 steps for the daily rule before the first one counts.
    for (let time = iterator.next(); time && end && time.compare(end) < 0; time = iterator.next()) {
      if (first && time.compare(first) >= 0) found += 1;
    }
    return found;
  },
};

function measureZone(zone: string, offset: string): BenchResult[] {
  const from = new Date(`2026-12-01T00:00:00${offset}`);
  const window = { zone, offset, from, to: new Date(`2027-01-01T00:00:00${offset}`) };
  const names = Object.keys(libraries);
  const durations = new Map(names.map((name): [string, number[]] => [name, []]));
  const found = new Set<number>();
  for (let round = 0; round < ROUNDS + WARM_UP_ROUNDS; round += 1) {
    // The starting place moves on by one each round: with four names, round 5 begins with the
    // second and ends with the first.
    const shift = round % names.length;
    for (const name of [...names.slice(shift), ...names.slice(0, shift)]) {
      const start = performance.now();
      // The set keeps one entry as long as all totals agree, warm-up rounds included. By the
      // calendar that total is 31 + 5 + 5 + 2 + 1 + 1 + 1 = 46.
      found.add(RULES.reduce((count, rule) => count + (libraries[name]?.(rule, window) ?? 0), 0));
      if (round >= WARM_UP_ROUNDS) durations.get(name)?.push(performance.now() - start);
    }
  }
  if (found.size > 1) throw new Error(`The libraries disagree: ${[...found].join(', ')} occurrences`);

  const medians = names.map((name) => ({ name, medianMs: getMedian(durations.get(name) ?? []) }));
  // Relies on the calendar backend being the first key of `libraries`. Whatever stands first gets
  // the ratio against the fastest of the rest.
  const [ours, ...others] = medians;
  const best = Math.min(...others.map(({ medianMs }) => medianMs));
  const group = `one month of ${RULES.length} series that began five years ago, ${zone}`;
  return medians.map((result) => ({
    group,
    ...result,
    ...(result === ours && { ratio: result.medianMs / best }),
  }));
}

export function measureExpansion(): BenchResult[] {
  return Object.entries(ZONES).flatMap(([zone, offset]) => measureZone(zone, offset));
}
