/*
 * Checks the two functions behind the planner's notes: the date up to which a series has its
 * rooms, and the headline about taken rooms.
 */
import { addWeeks } from 'date-fns';
import { range } from 'es-toolkit';
import { expect, it } from 'vitest';
import { bookingText } from '../texts/booking-text';
import { getBookingLimit, getOverlapsHeadline } from './room-notes';

/**
 * Month 5 is June: the starts run a week apart from 1 June to 12 October 2027.
 */
const starts = range(20).map((week) => addWeeks(new Date(2027, 5, 1, 10), week));
const repeats = starts.map((from) => ({ from, to: from }));
const room = { id: 1, name: 'Онега', overlaps: [] };

// 60 days from 1 June end on 31 July, before the last start, while 300 go past it. With 1 June
// taken, 7 days run from 8 June to 15 June, the third start. In the last case one room has no
// limit and the other no free date.
it.each([
  ['its limit', [{ ...room, daysLimit: 60 }], new Date(2027, 6, 31, 10)],
  ['the last occurrence', [{ ...room, daysLimit: 300 }], starts[19]],
  [
    'its limit from the first free date',
    [{ ...room, daysLimit: 7, overlaps: starts.slice(0, 1) }],
    starts[2],
  ],
  ['no date at all', [room, { ...room, daysLimit: 60, overlaps: starts }], null],
])('a series has its room up to %s', (_name, rooms, limit) => {
  expect(getBookingLimit(rooms, repeats)).toEqual(limit);
});

it.each([
  [
    ['partially-free', 'partially-free'],
    '2 переговорные заняты в некоторые дни. Вы забронируете их на свободные даты.',
  ],
  [
    ['busy', 'partially-free', 'partially-free'],
    'Среди выбранных переговорных есть занятая и частично занятые. Выберите другое время или переговорные.',
  ],
  [['busy'], undefined],
] as const)('sums up %j', (statuses, headline) => {
  expect(
    getOverlapsHeadline(
      statuses.map((status) => ({ ...room, status })),
      bookingText,
    ),
  ).toBe(headline);
});
