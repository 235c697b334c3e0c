/*
 * Checks, through the public index, that titles are trimmed and that blank or null ones get the
 * placeholder.
 */
import { expect, it } from 'vitest';
import { getCalendarTitle, normalizeEventFields } from './index';

it.each([
  ['  Обед ', 'Обед'],
  ['  ', 'Без названия'],
  [null, 'Без названия'],
])('shows the title %o as "%s"', (title, expected) => {
  expect([getCalendarTitle(title), normalizeEventFields({ uid: '1', title })]).toEqual([
    expected,
    { uid: '1', title: expected },
  ]);
});

// A missing key differs from null: it must not bring the placeholder in.
it('gives no title to an event that was asked for without one', () => {
  expect(normalizeEventFields<{ uid: string; title?: string }>({ uid: '1' })).toEqual({ uid: '1' });
});
