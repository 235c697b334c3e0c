/*
 * Checks which days an event puts a dot on and how calendars of one colour are merged.
 * `createEvent` fills in the defaults, and `getDots` reduces the resulting map to days of the
 * month with calendar uids, so that expectations stay short.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { makeDay, readDay } from '@/foundation/dates';
import { buildDayCalendars, type DotEvent } from './build-day-calendars';

afterEach(() => void vi.unstubAllEnvs());

function createEvent(
  from: string,
  to: string,
  { uid = 'home', color = '#aaa', fullDay = false } = {},
): DotEvent {
  return { from, to, fullDay, isDeleted: false, calendar: { uid, color, type: 'PERSONAL' } };
}

/** The calendars by day of the month, for the week in which America changes its clocks. */
function getDots(...events: DotEvent[]): Record<number, string[]> {
  const range = { from: makeDay(2027, 3, 8), to: makeDay(2027, 3, 14) };
  const days = buildDayCalendars(events, range, ({ uid }) => uid !== 'hidden');
  return Object.fromEntries([...days].map(([day, list]) => [readDay(day).date, list.map(({ uid }) => uid)]));
}

describe.each(['America/Los_Angeles', 'Europe/Moscow', 'Pacific/Auckland'])('in %s', (zone) => {
  // An end at exactly 00:00 does not touch the new day, so 22:00 to midnight gives 10 alone, yet
  // an event of no length at 00:00 still marks 11. The event begun in 2020 is cut to the range,
  // which leaves 8 and 9.
  it.each([
    ['a whole day', createEvent('2027-03-10T00:00:00Z', '2027-03-11T00:00:00Z', { fullDay: true }), [10]],
    ['until midnight', createEvent('2027-03-10T22:00', '2027-03-11T00:00'), [10]],
    ['over midnight', createEvent('2027-03-13T22:00', '2027-03-14T04:00'), [13, 14]],
    ['a moment at midnight', createEvent('2027-03-11T00:00', '2027-03-11T00:00'), [11]],
    ['for years', createEvent('2020-01-01T10:00', '2027-03-09T10:00'), [8, 9]],
  ])('%s', (_name, event, days) => {
    vi.stubEnv('TZ', zone);
    expect(Object.keys(getDots({ ...event })).map(Number)).toEqual(days);
  });
});

it('gives each colour one dot, which a hidden calendar does not take away', () => {
  const at = (uid: string, color: string) =>
    createEvent('2027-03-10T10:00', '2027-03-10T11:00', { uid, color });
  // Of two events with one colour the later wins, so home replaces club under #aaa. Sorting by
  // colour then puts home before work.
  const deleted = { ...at('old', '#ccc'), isDeleted: true };
  expect(
    getDots(at('work', '#bbb'), at('club', '#aaa'), at('home', '#aaa'), at('hidden', '#bbb'), deleted),
  ).toEqual({ 10: ['home', 'work'] });
});
