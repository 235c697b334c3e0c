/*
 * Checks how the 40 characters of one warning are shared between an event's title and its
 * calendar's, and where a cut falls within a word.
 */
import { expect, it } from 'vitest';
import { fitIntersectingTitles } from './fit-intersecting-titles';

const a = (length: number) => 'a'.repeat(length);

// The dots come on top of the budget: two titles of 60 keep 27 and 13 characters.
it.each([
  ['what fits stays whole', a(40), '', a(40), ''],
  ['a long word is cut', `${a(36)} bcdef`, '', `${a(36)} bcd...`, ''],
  ['two letters of a word are left out', `${a(37)} bcdef`, '', `${a(37)}...`, ''],
  ['a short word that ends at the cut stays', `${a(37)} bc def`, '', `${a(37)} bc...`, ''],
  ['the calendar gets a third', a(60), a(60), `${a(27)}...`, `${a(13)}...`],
  ['and what a short title leaves', a(10), a(60), a(10), `${a(30)}...`],
  ['the title gets what a short calendar leaves', a(60), a(5), `${a(35)}...`, a(5)],
])('%s', (_name, title, calendarTitle, shownTitle, shownCalendar) => {
  expect(fitIntersectingTitles(title, calendarTitle)).toEqual({
    title: shownTitle,
    calendarTitle: shownCalendar,
  });
});
