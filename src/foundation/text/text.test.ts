/*
 * Pins how long texts are cut and which addresses pass, both through the folder's index.
 */
import { expect, it } from 'vitest';
import { isValidEmail, trimString } from './index';

it('cuts long texts and says how long they were', () => {
  expect(trimString('x'.repeat(300))).toBe(`${'x'.repeat(256)}... [TRIMMED: 300 chars]`);
  // A text exactly as long as the limit stays whole.
  expect(trimString('abc', 3)).toBe('abc');
  expect(trimString('abc', 2, { tail: () => '~' })).toBe('ab~');
});

it.each([
  ['a@b.ru', true],
  ['a@b.c', false],
  [`a@b.${'c'.repeat(11)}`, false],
  ['a b@c.ru', false],
  ['', false],
])('tests the address %s', (address, expected) => {
  expect(isValidEmail(address)).toBe(expected);
});
