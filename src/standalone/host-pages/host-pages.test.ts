/*
 * Checks which addresses a letter may open and how failures of any shape become text.
 */
import { expect, it } from 'vitest';
import { isSafeToOpen } from './is-safe-to-open';
import { toFailureText } from './to-failure-text';

it.each([
  ['https://shop.example/a', true],
  ['mailto:a@b.ru', true],
  ['portal://MailApp/compose', true],
  ['javascript:alert(1)', false],
  [' \u0001Java\nScript:alert(1)', false],
  ['data:text/html,a', false],
  ['blob:https://a.example/1', false],
  // Beside a page from the app's assets this is a file too.
  ['../shared_prefs/tokens.xml', false],
])('a letter leads to %j: %s', (address, isSafe) => {
  expect(isSafeToOpen(address, 'file:///android_asset/amp-letter.html')).toBe(isSafe);
});

// Serializing the ring throws a TypeError, which has no enumerable fields and so gives "{}". The
// last one throws the ring itself, so the reason cannot be serialized either.
it('has a text for every failure', () => {
  const ring: Record<string, unknown> = {};
  ring.self = ring;
  const hopeless = {
    toJSON() {
      throw ring;
    },
  };
  expect([{ code: 1 }, undefined, ring, hopeless].map(toFailureText)).toEqual([
    '{"code":1}',
    'undefined',
    '{}',
    'undefined',
  ]);
});
