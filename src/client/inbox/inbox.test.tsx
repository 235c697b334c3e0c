/*
 * Checks `arrangeInboxDays` alone with made-up events, then mounts the hooks on a served calendar
 * to see that list, poll and badge agree, and that a failed fetch leaves the badge as it was. The
 * clock is set before each test, and the clock and the stubbed time zone are put back after it.
 */
import { waitFor } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { RowEvent } from '@/client/agenda-rows';
import { startServedCalendar } from '@/client/graphql/testing/served-calendar';
import { loseConnection } from '@/client/graphql/testing/served-client';
import { createPlaceholderEvent } from '@/client/models';
import { makeDay, readDay } from '@/foundation/dates';
import { inboxCountAtom } from '@/ui/state';
import { arrangeInboxDays } from './inbox-days';
import { useHasInboxEvents } from './use-has-inbox-events';
import { useInbox } from './use-inbox';

/**
 * Months count from 0, so 2 is March. The hours are local, which ties the result to the time zone
 * in force at the call.
 */
const at = (day: number, hour = 0) => new Date(2024, 2, day, hour);
const make = (uid: string, from: Date, to: Date, fullDay = false): RowEvent =>
  createPlaceholderEvent({ uid, calendar: { uid: 'C' }, from, to, fullDay });

// Without fake timers this mocks the date alone, so `waitFor` can still run on real timers.
beforeEach(() => void vi.setSystemTime(new Date('2024-03-06T09:00:00Z')));

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

// The events come from functions because the table is built before the test body sets the time
// zone.
it.each([
  ['none: today, which is selected', () => [], ['6:']],
  ['one that is running stands on today', () => [make('trip', at(5), at(8))], ['6: trip']],
  [
    'one that has ended has no row',
    () => [make('past', at(6), at(6, 1)), make('next', at(6, 20), at(6, 21))],
    ['6: next'],
  ],
  [
    'each on its first day only, the days in order',
    () => [
      make('b', at(9, 9), at(9, 10)),
      make('night', at(8, 23), at(9, 1)),
      make('a', at(8, 9), at(8, 10)),
    ],
    ['8: a night', '9: b'],
  ],
  [
    'a full day on its own date',
    () => [make('day', new Date('2024-03-08'), new Date('2024-03-09'), true)],
    ['8: day'],
  ],
])('%s', (_name, makeEvents, expected) => {
  // West of UTC a full day that starts at midnight UTC on 8 March is still 7 March, 16:00 local
  // time, so a day taken from local hours would show up as wrong.
  vi.stubEnv('TZ', 'America/Los_Angeles');
  vi.setSystemTime(at(6, 12));
  const days = arrangeInboxDays(makeEvents(), {
    now: at(6, 12),
    selectedDate: makeDay(2024, 3, 6),
    user: { email: '' },
  });
  // A day without rows leaves just its number and the colon, as in `6:`.
  const texts = days.map(({ date, fullDayEvents, currentAndFutureEvents }) =>
    [`${readDay(date).date}:`, ...[...fullDayEvents, ...currentAndFutureEvents].map(({ uid }) => uid)].join(
      ' ',
    ),
  );
  expect(texts).toEqual(expected);
});

it("lists the server's invitations beside the poll that counts them, and comes to rest", async () => {
  const page = await startServedCalendar();
  const { result } = page.mount(() => ({
    ...useInbox(makeDay(2024, 3, 6)),
    poll: useHasInboxEvents({ withEventsCount: true }),
  }));
  await waitFor(() =>
    expect(result.current).toMatchObject({ loaded: true, loading: false, poll: { loading: false } }),
  );
  const rows = result.current.days.flatMap((day) => [...day.fullDayEvents, ...day.currentAndFutureEvents]);
  // Guards the next check, since `every` is true for an empty list.
  expect(rows.length).toBeGreaterThan(0);
  expect(rows.every(({ showReactButtons }) => showReactButtons)).toBe(true);
  expect(inboxCountAtom.get()).toBe(result.current.poll.eventsCount);
  // A second request is allowed, but a list and a poll that kept setting each other off would go
  // beyond two.
  expect(page.getSent('FetchInbox').length).toBeLessThanOrEqual(2);
});

it('leaves the badge alone when the invitations cannot be had', async () => {
  const page = await startServedCalendar();
  page.intercept('FetchInbox', loseConnection);
  // A number that neither an empty list nor a reset would give, so a write after the failure would
  // be noticed.
  inboxCountAtom(3);
  const { result } = page.mount(() => useInbox(makeDay(2024, 3, 6)));
  // Before the error is there the badge would be untouched in any case, so checking earlier would
  // prove nothing.
  await waitFor(() => expect(result.current.error).toBeDefined());
  expect(inboxCountAtom.get()).toBe(3);
});
