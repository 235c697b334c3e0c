/*
 * Checks the helpers that prepare events for display: the days they fall on, the text of their
 * hours, their order in a list, whether they can be edited and which interval an edit touches.
 * Most cases build local times in March 2024, so the result must not hang on the zone of the
 * machine; the placing on days is run in three zones.
 */
import { renderHook } from '@testing-library/react';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';
import { makeDay } from '@/foundation/dates';
import { getChangedInterval } from './changed-interval';
import { isFullDayEventOnDate, isInDayEventOnDate } from './event-days';
import { formatEventTimeRange } from './format-event-time-range';
import { useListedEvents } from './listed-events';
import { normalizeEvent } from './normalize-event';
import { toDisplayDates } from './to-display-dates';

/**
 * Date counts months from 0, so 2 is March, while the makeDay call below passes 3 for it.
 */
const at = (day: number, hour = 0) => new Date(2024, 2, day, hour);

// Without this the last stubbed zone would stay in force for the tests that follow.
afterEach(() => {
  vi.unstubAllEnvs();
  vi.unstubAllGlobals();
});

describe.each(['America/Los_Angeles', 'Europe/Moscow', 'Pacific/Auckland'])('in %s', (zone) => {
  // Ends of a full day are UTC midnights, which are still 5 March by the clock in Los Angeles and
  // already past noon in Auckland. The day must be the 6th in both.
  const fullDay = (to: string) => () => ({ from: '2024-03-06T00:00:00Z', to, fullDay: true });
  // 23 hours stay below MS_IN_DAY and in the grid, 24 reach it and go above. An end at midnight is
  // counted a millisecond earlier, so the 7th is not touched; an event without length keeps its
  // start and does not slip to the 5th.
  it.each([
    ['an hour', () => ({ from: at(6, 9), to: at(6, 10) }), [6], []],
    ['over midnight, for 23 hours', () => ({ from: at(6, 10), to: at(7, 9) }), [6, 7], []],
    ['until midnight', () => ({ from: at(6, 23), to: at(7) }), [6], []],
    ['without a length, at midnight', () => ({ from: at(6), to: at(6) }), [6], []],
    ['24 hours', () => ({ from: at(6, 10), to: at(7, 10) }), [], [6, 7]],
    ['a full day', fullDay('2024-03-07T00:00:00Z'), [], [6]],
    ['a full day that ends on its own date', fullDay('2024-03-06T00:00:00Z'), [], [6]],
  ])('%s', (_name, makeEvent, inGrid, aboveGrid) => {
    // Has to come before makeEvent: at() reads the zone in force when it is called, which is why
    // the table holds functions, not dates.
    vi.stubEnv('TZ', zone);
    const event = toDisplayDates(makeEvent());
    const findDays = (test: typeof isInDayEventOnDate) =>
      [5, 6, 7, 8].filter((day) => test(event, makeDay(2024, 3, day)));
    expect([findDays(isInDayEventOnDate), findDays(isFullDayEventOnDate)]).toEqual([inGrid, aboveGrid]);
  });
});

// One day needs no dates, two days add day and month, and two years add the year as well.
it.each([
  [at(6, 9), at(6, 10), '09:00 — 10:00'],
  [at(6, 23), at(7, 1), '23:00 06.03 — 01:00 07.03'],
  [new Date(2023, 11, 31, 23), new Date(2024, 0, 1, 1), '23:00 31.12.2023 — 01:00 01.01.2024'],
])('names as much of the dates as tells the ends apart', (from, to, text) => {
  expect(formatEventTimeRange(from, to)).toBe(text);
});

it('gives the same object for the same event', () => {
  const event = {
    uid: 'E',
    calendar: { uid: 'C' },
    from: at(6, 9).toISOString(),
    to: at(6, 10).toISOString(),
  };
  // toBe asks for identity: an equal copy would fail.
  expect(normalizeEvent(toDisplayDates(event))).toBe(normalizeEvent(toDisplayDates(event)));
});

it('lists events of the same time in one order, whoever has answered', () => {
  const make = (uid: string, calendar: string, hours = 1) => ({
    uid,
    calendar: { uid: calendar },
    from: at(6, 9).toISOString(),
    to: at(6, 9 + hours).toISOString(),
  });
  // All start at 09:00. The two-hour event 9 comes first, then calendar A with 2 and 3, then
  // calendar B with 1.
  const events = [make('1', 'B'), make('3', 'A'), make('2', 'A'), make('9', 'C', 2)];
  // Reversed as a copy, since reverse() would turn the list itself around.
  for (const answer of [events, [...events].reverse()])
    expect(
      renderHook(() => useListedEvents(answer))
        .result.current.map(({ uid }) => uid)
        .join(''),
    ).toBe('9231');
});

it('keeps room bookings and campaign events from being edited, where the settings know them', async () => {
  const event = { uid: 'E', calendar: { uid: 'C' }, access: 'FULL' } as const;
  const events = [event, { ...event, uid: 'E@corp.test' }, { ...event, customProps: { specProject: 'gpt' } }];
  expect(events.map((one) => normalizeEvent(one).isEditable)).toEqual([true, true, true]);

  // The same three events are judged again. The domain after the @ and the specProject rule out
  // editing only under these flags.
  const flags = { 'is-corp-user': true, 'corp-domain': 'corp.test', spec_project: true };
  const corporate = await loadWithFlags(flags, () => import('./normalize-event'));
  expect(events.map((one) => corporate.normalizeEvent(one).isEditable)).toEqual([true, false, false]);
});

it.each([
  ['ONE', at(6), at(6)],
  ['FOLLOWING', at(6), undefined],
  ['ALL', undefined, undefined],
] as const)('an edit of %s touches its part of the series', (range, from, to) => {
  const uri = { uid: 'E', calendar: 'C', recurrenceID: at(6).toISOString() };
  // toEqual takes an undefined member and a missing one as the same, so an open end may be either.
  expect(getChangedInterval(uri, range)).toEqual({ uid: 'E', calendarUid: 'C', from, to });
});
