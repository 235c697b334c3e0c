/*
 * Checks how drafts become dated rows: their grouping and order, the attendees shown, the day to
 * open at, and times that survive a change of zone. Drafts are built by draftAt from the default
 * form state, with the start text doubling as the title so that the expected order can be read off
 * the titles.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { getDefaultEventFormState, virtualAttendeeFromEmail } from '@/components/form-model';
import type { EventDraft } from '@/components/form-services';
import { findNearestDay, groupDraftsByDay, withDates } from './draft-rows';
import { toDraftTimes } from './draft-times';

// A zone left stubbed would shift the local dates of the tests that follow.
afterEach(() => vi.unstubAllEnvs());

const draftAt = (from: string, more: Partial<EventDraft> = {}) =>
  withDates({ ...getDefaultEventFormState(), title: from, from, to: from, ...more });

it.each(['America/Los_Angeles', 'Pacific/Auckland'])(
  'orders days and rows, whole days last, in %s',
  (zone) => {
    // Must precede draftAt, which parses texts without a zone as local time.
    vi.stubEnv('TZ', zone);
    // In Los Angeles this instant is 17:00 on 16 March, yet the draft must appear under 17 March.
    const wholeDay = '2027-03-17T00:00Z';
    const drafts = [
      draftAt('2027-03-18T09:00'),
      draftAt('2027-03-17T23:00'),
      draftAt(wholeDay, { fullDay: true }),
      draftAt('2027-03-17T01:00'),
    ];
    const titles = groupDraftsByDay(drafts, '').map((day) =>
      day.map((rows) => rows.map(({ title }) => title)),
    );
    expect(titles).toEqual([
      [['2027-03-17T01:00', '2027-03-17T23:00'], [wholeDay]],
      [['2027-03-18T09:00'], []],
    ]);
  },
);

it.each([
  [0, null],
  [2, { avatars: ['oleg'], more: 0 }],
  [5, { avatars: ['oleg'], more: 4 }],
])('shows of %i attendees %o', (attendeesCount, expected) => {
  const attendees = ['me', 'oleg', 'olga', 'denis', 'darya']
    .slice(0, attendeesCount)
    .map((email) => ({ ...virtualAttendeeFromEmail({ email }), avatar: email }));
  // The user's own address, 'me', is filtered out, so two attendees leave only oleg.
  const [day] = groupDraftsByDay([draftAt('2027-03-17T10:00', { attendees, attendeesCount })], 'me');
  expect(day?.[0][0]?.attendees).toEqual(expected);
});

it("opens at today's drafts, in the evening too", () => {
  const drafts = ['2027-03-16T10:00', '2027-03-17T10:00', '2027-03-18T10:00'].map((from) => draftAt(from));
  // At 22:00 the next midnight is 2 hours away and today's 22, but the 17th must still win.
  expect(findNearestDay(drafts, new Date(2027, 2, 17, 22))).toBe(new Date(2027, 2, 17).toDateString());
  expect(findNearestDay([], new Date())).toBeNull();
});

it('keeps the hour and the day of a draft on a journey', () => {
  vi.stubEnv('TZ', 'Europe/Moscow');
  const timed = { from: new Date(2027, 2, 17, 1), to: new Date(2027, 2, 17, 2), fullDay: false };
  const wholeDay = { from: new Date('2027-03-17Z'), to: new Date('2027-03-18Z'), fullDay: true };
  // Converted while Moscow is still the zone, as saving would do. The timed start becomes
  // 2027-03-17T01:00:00, which Los Angeles then reads as 01:00 on the same day.
  const [hour, day] = [timed, wholeDay].map((range) => ({ ...range, ...toDraftTimes(range) }));
  vi.stubEnv('TZ', 'America/Los_Angeles');
  const [start, date] = [hour, day].map((times) => draftAt('', times).fromDate);
  expect([start, date]).toEqual([new Date(2027, 2, 17, 1), new Date(2027, 2, 17)]);
});
