/*
 * Checks how much of an event over midnight a column counts, and which times a card names during a
 * resize.
 */
import { expect, it } from 'vitest';
import { toCalendarDate } from '@/foundation/dates';
import { at, makeEvent } from '../testing/sample-day';
import { getCardDisplayInterval, getVisibleDurationMinutes } from './card-times';

// A first day cut off at midnight gives 59, not 60: endOfDay stops a millisecond short and only
// whole minutes count.
it.each([
  ['A 10:00 10:29', '00:00', 29],
  ['A 23:00 24:00', '00:00', 60],
  ['A 23:00 25:00', '00:00', 59],
  ['A 23:00 25:00', '24:00', 60],
])('of %s the column that begins at %s shows %i minutes', (text, columnDay, minutes) => {
  const { from, to } = makeEvent(text);
  expect(getVisibleDurationMinutes(from, to, toCalendarDate(at(columnDay)))).toBe(minutes);
});

// An edge stopped at midnight gives way to the event's own: in the first row 24:00 becomes 26:00.
it.each([
  ['A 22:00 26:00', 'R 21:00 24:00', 'S 21:00 26:00'],
  ['A 22:00 26:00', 'R 24:00 27:00', 'S 22:00 27:00'],
  ['A 22:00 24:00', 'R 22:00 23:00', 'S 22:00 23:00'],
])('%s resized to %s names %s', (event, resizing, expected) => {
  const { from, to } = makeEvent(expected);
  expect(getCardDisplayInterval(makeEvent(event), makeEvent(resizing))).toMatchObject({ from, to });
});
