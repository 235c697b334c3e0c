/*
 * Checks which texts readTypedOffset accepts or refuses for limits 1 and 12, odd spellings like
 * "05" included.
 */
import { expect, it } from 'vitest';
import { readTypedOffset } from './read-typed-offset';

it.each([
  ['5', 5],
  ['12', 12],
  ['', ''],
  ...['0', '13', '05', '5.', '+5', ' 5', 'NaN'].map((text): [string, undefined] => [text, undefined]),
])('"%s" is read as %j', (text, expected) => {
  expect(readTypedOffset(text, 1, 12)).toBe(expected);
});
