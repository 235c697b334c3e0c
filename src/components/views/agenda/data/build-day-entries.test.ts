/*
 * Checks how events become the day entries of the agenda, in the week of 15 to 21 March 2027 with
 * the clock held at noon on the 17th. Each test gives only the fields it cares about, and build
 * fills in the rest. Covered are the folding of free days, the sorting within a day, the times
 * shown for events over several days, the buttons and the guests.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { RowEvent } from '@/client/agenda-rows';
import { NEW_EVENT_TEMPLATE } from '@/components/event-services';
import { makeDay, readDay } from '@/foundation/dates';
import { buildDayEntries } from './build-day-entries';

const me = 'me@korvalo.example';
/**
 * Months count from 0 in Date, so 2 is March. Without an hour this is local midnight.
 */
const march = (day: number, hour = 0) => new Date(2027, 2, day, hour);
/**
 * Whole-day events run from one UTC midnight to the next, unlike the local times above; the end is
 * exclusive.
 */
const wholeDay = (day: number) => ({
  fullDay: true,
  from: new Date(Date.UTC(2027, 2, day)),
  to: new Date(Date.UTC(2027, 2, day + 1)),
});

/**
 * An empty object stands for an event from 13:00 to 14:00 on the 17th, which is still to come at
 * the held time.
 */
function build(...events: Partial<RowEvent>[]) {
  const complete = events.map((fields) => ({
    ...NEW_EVENT_TEMPLATE,
    from: march(17, 13),
    to: march(17, 14),
    ...fields,
  }));
  return buildDayEntries(complete, { from: makeDay(2027, 3, 15), to: makeDay(2027, 3, 21) }, me);
}

beforeEach(() => void vi.useFakeTimers({ now: march(17, 12) }));
afterEach(() => void vi.useRealTimers());

// Expected text names each entry by its day or run of days. An event that ends at midnight does
// not occupy the day that begins then.
it.each<[string, Partial<RowEvent>[], string]>([
  ['no events', [], '15-21 free'],
  ['one free day stays by itself', [{}, wholeDay(19)], '15-16 free, 17, 18 free, 19, 20-21 free'],
  ['over midnight', [{ from: march(15, 23), to: march(16, 1) }], '15, 16, 17-21 free'],
  ['until midnight', [{ from: march(15, 23), to: march(16) }], '15, 16-21 free'],
])('folds days: %s', (_name, events, expected) => {
  const days = build(...events).map(
    ({ date, toDate, isEmpty }) =>
      `${readDay(date).date}${toDate ? `-${readDay(toDate).date}` : ''}${isEmpty ? ' free' : ''}`,
  );
  expect(days.join(', ')).toBe(expected);
});

it('sorts a day into what is over, what is to come and what lasts all day', () => {
  // The first entry is the free run of 15 and 16, so the second one is the 17th.
  const [, day] = build(
    { title: 'later' },
    { title: 'ends now', from: march(17, 11), to: march(17, 12) },
    { title: 'over', from: march(17, 9), to: march(17, 10) },
    { title: '24 hours', from: march(17), to: march(18) },
    { title: 'invitation', ...wholeDay(17), status: 'NEEDS_ACTION' },
  );
  // An event that ends at this very moment is not over yet. One from midnight to midnight counts
  // as lasting all day even without fullDay.
  expect(day).toMatchObject({
    pastEvents: [{ title: 'over', from: '09:00', to: '10:00' }],
    currentAndFutureEvents: [{ title: 'ends now' }, { title: 'later' }],
    fullDayEvents: [{ title: 'invitation' }, { title: '24 hours' }],
  });
});

it('says of each day when to be there on that day', () => {
  const days = build(
    { title: 'train', from: march(16, 23), to: march(17, 7) },
    { title: 'early shift', from: march(16, 20), to: march(17, 8) },
    { title: 'late shift', from: march(17, 20), to: march(18, 8) },
    { title: 'festival', from: march(17, 18), to: march(19, 15) },
    { title: 'fair', from: march(17), to: march(18, 15) },
  );
  const rows = days.map(({ date, fullDayEvents, pastEvents, currentAndFutureEvents }) => [
    readDay(date).date,
    ...fullDayEvents.map(({ title }) => `${title} all day`),
    ...[...pastEvents, ...currentAndFutureEvents].map(({ title, from, to }) => `${title} ${from} ${to}`),
  ]);
  // The slice drops the free days at both ends. A null start means that the event began on an
  // earlier day, and a day covered from end to end moves the event to the all-day rows, as with
  // the festival on the 18th. The end gets a date when it lies beyond the next day: on the 17th
  // the festival shows "19 марта 15:00", the late shift only "08:00".
  expect(rows.slice(1, -1)).toEqual([
    [16, 'early shift 20:00 08:00', 'train 23:00 07:00'],
    [
      17,
      'fair all day',
      'train null 07:00',
      'early shift null 08:00',
      'festival 18:00 19 марта 15:00',
      'late shift 20:00 08:00',
    ],
    [18, 'festival all day', 'late shift null 08:00', 'fair null 15:00'],
    [19, 'festival null 15:00'],
  ]);
});

// Every row has a call link, so the last column tells what wins: the call button, the answers or
// neither.
it.each<[string, Partial<RowEvent>, string | undefined]>([
  ['a maybe', { status: 'TENTATIVE' }, 'call'],
  ['a refusal', { status: 'DECLINED' }, undefined],
  ['an invitation', { status: 'NEEDS_ACTION' }, 'answers'],
  ['an invitation in a calendar that is only read', { status: 'NEEDS_ACTION', access: 'READ' }, undefined],
  ['a call tomorrow', { from: march(18, 13), to: march(18, 14) }, undefined],
  ['a holiday', { calendar: { uid: 'ru', color: '', type: 'HOLIDAYS' } }, undefined],
])('the buttons of %s', (_name, fields, buttons) => {
  const [row] = build({ call: 'https://calls.example', ...fields }).flatMap(
    (day) => day.currentAndFutureEvents,
  );
  expect([row?.showCallButton, row?.showReactButtons]).toEqual([buttons === 'call', buttons === 'answers']);
});

// The columns are the guests, the avatars and the number beside them. The user's own face is left
// out; three people give one avatar and the number 2.
it.each([
  [[me], 0, 0],
  [[me, 'a@x.example'], 1, 0],
  [[me, 'a@x.example', 'b@x.example'], 1, 2],
])('shows the people %o', (emails, avatars, more) => {
  const edges = emails.map((email) => ({ node: { user: { email } } }));
  const [, day] = build({ attendeesCount: emails.length, attendeesConnection: { edges } });
  expect(day?.currentAndFutureEvents[0]?.attendees).toEqual({
    avatars: Array(avatars).fill(expect.stringContaining('a@x.example')),
    more,
  });
});
