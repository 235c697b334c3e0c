/*
 * Checks how the current time follows the account's time zone, and how dates read in Russian. The
 * device is set to Moscow and the clock is frozen before each test. The tests then load the module
 * under chosen flags, set an account zone and compare days or moments. The zone lives in a
 * variable of the loaded module, so the order of calls within a test matters.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from './testing/load-with-flags';

const ownTimezone = process.env.TZ;

beforeEach(() => {
  process.env.TZ = 'Europe/Moscow';
  // Freezes Date as well, so "now" is 23:30 on 5 March in Moscow until a test sets another time.
  vi.useFakeTimers({ now: new Date('2024-03-05T20:30:00Z') });
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  // Assigning undefined to an environment variable would store the text "undefined", hence the
  // delete.
  if (ownTimezone === undefined) delete process.env.TZ;
  else process.env.TZ = ownTimezone;
});

it('today is the day of the account, once its zone is known', async () => {
  const userTime = await loadWithFlags(
    { 'use-user-timezone-for-current-time': true },
    () => import('./user-time'),
  );
  // Half past eleven at night in Moscow, half past one the next morning in Yekaterinburg.
  const nextMorning = '2024-03-06T05:00:00Z';
  // No zone is set yet, so the device's day counts: 5 March, with 08:00 on 6 March still tomorrow.
  expect([userTime.isTodayInUserZone(nextMorning), userTime.isTomorrowInUserZone(nextMorning)]).toEqual([
    false,
    true,
  ]);
  userTime.setUserTimezone('Asia/Yekaterinburg');
  expect([userTime.isTodayInUserZone(nextMorning), userTime.isTomorrowInUserZone(nextMorning)]).toEqual([
    true,
    false,
  ]);
  // An invalid name clears the zone set before, and the hour is again Moscow's 23 and not 1.
  userTime.setUserTimezone('Mars/Olympus');
  expect(userTime.toUserTimezone().getHours()).toBe(23);
  expect(userTime.isTodayInUserZone('')).toBe(false);
});

it('counts by the clock of the account on days when that of the device changes', async () => {
  const userTime = await loadWithFlags(
    { 'use-user-timezone-for-current-time': true },
    () => import('./user-time'),
  );
  userTime.setUserTimezone('Europe/Moscow');
  process.env.TZ = 'America/New_York';
  vi.setSystemTime('2024-11-02T21:30:00Z');
  // In Moscow it is already 00:30 on 3 November, so the next midnight begins the 4th, at 21:00
  // UTC. New York's own 3 November lasts 25 hours and must not stretch the step.
  expect(userTime.getNextMidnight().toISOString()).toBe('2024-11-03T21:00:00.000Z');
  // In New York there is no half past two on this day.
  vi.setSystemTime('2024-03-10T00:10:00Z');
  // The moments are 02:30 and 03:10 in Moscow. Written into New York's local fields, 02:30 would
  // slip to 03:30 and seem still to come.
  expect(userTime.isPastDate(new Date('2024-03-09T23:30:00Z'))).toBe(true);
});

it('the account zone means nothing while the setting is off', async () => {
  const { setUserTimezone, toUserTimezone } = await loadWithFlags({}, () => import('./user-time'));
  setUserTimezone('Asia/Yekaterinburg');
  expect(toUserTimezone().getHours()).toBe(23);
});

it('what is still to come is not past, whatever the clocks on the wall show', async () => {
  const flags = { 'use-user-timezone-for-current-time': true };
  const { isPastDate, setUserTimezone } = await loadWithFlags(flags, () => import('./user-time'));
  setUserTimezone('America/New_York');
  // A quarter to two of summer time. Half an hour later it is a quarter past one.
  vi.setSystemTime('2024-11-03T05:45:00Z');
  expect(isPastDate(new Date('2024-11-03T06:15:00Z'))).toBe(false);
  expect(isPastDate(new Date('2024-11-03T05:44:00Z'))).toBe(true);
});

it('writes dates in Russian', async () => {
  const texts = await loadWithFlags({}, () => import('./date-texts'));
  // Months count from zero here, so 2 is March and 11 below is December.
  const march = (day: number, hour = 0) => new Date(2024, 2, day, hour);
  const lastYear = (month: number, day: number) => new Date(2023, month, day, 10);
  const written = [
    texts.formatShortDate(march(12)),
    texts.formatEventDateTimeRange({ from: march(12, 14), to: march(12, 15) }),
    texts.formatEventDateTimeRange({ from: march(12, 14), to: march(13, 15) }),
    texts.formatEventDateTimeRange({ from: lastYear(11, 31), to: new Date(2024, 0, 2, 9) }),
    texts.getDayOfWeekOrRelative(march(5)),
    texts.getDayMonthOrRelative(march(6)),
    texts.getDayMonthOrRelative(march(7)),
    texts.formatDayMonth(lastYear(2, 5)),
    texts.formatDateRangeText(march(5), march(12)),
    texts.formatDateRangeText(march(5), new Date(2024, 3, 12)),
    texts.formatDateRangeText(lastYear(10, 5), lastYear(10, 12), { shortMonthOnShowYear: true }),
    texts.formatMonthYearCapitalized(march(5)),
    texts.formatIsoDayRange(march(5), march(7)),
  ];
  // Same order as the calls above. The year appears only where a date lies outside 2024 or the
  // range touches another year, apart from the month title and the ISO range.
  expect(written).toEqual([
    'вт, 12 мар.',
    'вт, 12 мар., 14:00 – 15:00',
    'вт, 12 мар., 14:00 – ср, 13 мар., 15:00',
    'вс, 31 дек. 2023, 10:00 – вт, 2 янв. 2024, 09:00',
    'сегодня',
    'завтра',
    '07 марта',
    '5 марта 2023',
    '5 — 12 марта',
    '5 марта — 12 апреля',
    '5 нояб. 2023 — 12 нояб. 2023',
    'Март 2024',
    '2024-03-05-2024-03-07',
  ]);
});
