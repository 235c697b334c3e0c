/*
 * Checks calendar days against real clock changes by switching the device's zone through `TZ`, for
 * each day of 2027. Steps, weeks and the parser follow with fixed days.
 */
import { afterEach, expect, it, vi } from 'vitest';
import {
  type CalendarDate,
  countDays,
  getDayStart,
  getMonthOf,
  getWeekOf,
  listDays,
  makeDay,
  parseDay,
  stepDays,
  stepMonths,
  stepToYear,
  toCalendarDate,
  toClockDate,
} from './calendar-date';

afterEach(() => void vi.unstubAllEnvs());

const year = listDays({ from: makeDay(2027, 1, 1), to: makeDay(2027, 12, 31) });

// Their clocks change at midnight, or by half an hour, or not at all.
it.each([
  'America/Santiago',
  'Africa/Cairo',
  'Asia/Beirut',
  'Atlantic/Azores',
  'Australia/Lord_Howe',
  'Pacific/Apia',
])('each day of %s begins when its clock says so, wherever the device is', (zone) => {
  const getStarts = (device: string, getStart: (day: CalendarDate) => Date) => {
    vi.stubEnv('TZ', device);
    return year.map((day) => getStart(day).getTime());
  };
  // On a device in the zone itself the local clock gives the expected starts, which the other
  // devices must match below.
  const starts = getStarts(zone, (day) => toClockDate(day));
  expect(year.map((day) => toCalendarDate(toClockDate(day)))).toEqual(year);
  // A millisecond earlier it is still the day before, so the start is the day's first moment, even
  // where midnight is skipped.
  expect(year.map((day) => toCalendarDate(new Date(toClockDate(day).getTime() - 1)))).toEqual(
    year.map((day) => stepDays(day, -1)),
  );
  for (const device of [zone, 'Europe/Moscow', 'America/Los_Angeles'])
    expect(getStarts(device, (day) => getDayStart(day, zone))).toEqual(starts);
});

// 14 March 2027 is a Sunday and closes the week begun on the 8th; the 15th opens the next.
it('steps through the calendar', () => {
  const leapDay = makeDay(2028, 2, 29);
  expect([
    stepDays(leapDay, 1),
    stepMonths(makeDay(2027, 1, 31), 1),
    stepMonths(makeDay(2027, 1, 31), -2),
    stepToYear(leapDay, 2027),
    makeDay(2027, 2, 30),
    getWeekOf(makeDay(2027, 3, 14)).from,
    getWeekOf(makeDay(2027, 3, 15)).from,
    getMonthOf(leapDay).to,
    countDays(leapDay, makeDay(2027, 3, 1)),
  ]).toEqual([
    '2028-03-01',
    '2027-02-28',
    '2026-11-30',
    '2027-02-28',
    '2027-03-02',
    '2027-03-08',
    '2027-03-15',
    '2028-02-29',
    -365,
  ]);
});

// The first two fit the pattern but roll over, 30 February to 2 March, and so differ from their
// text.
it.each(['2027-02-30', '2027-13-01', '2027-3-1', '2027-03-01T00:00Z', 1, null])('%s is no day', (text) => {
  expect(parseDay(text)).toBeUndefined();
});
