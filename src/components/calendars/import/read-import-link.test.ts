/*
 * Checks that a link placed in the import route's path is read back unchanged, even with an
 * encoded slash or a bare percent sign.
 */
import { expect, it } from 'vitest';
import { routes } from '@/navigation';
import { readImportLink } from './read-import-link';

it.each(['https://a.example/my%20days/a%2Fb.ics?key=1&x=%', 'https://a.example/100%'])(
  '%s arrives as it was typed',
  (link) => {
    expect(readImportLink(routes.importCalendar.getLocation(link))).toBe(link);
  },
);

it('a malformed address is taken as it stands', () => {
  expect(readImportLink('/calendar/import/100%')).toBe('100%');
});
