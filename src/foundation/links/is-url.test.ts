import { expect, it } from 'vitest';
import { isUrl } from './is-url';

it.each([
  ['https://telemost.example.org/j/1?x=2', true],
  ['http://www.my-site.ru', true],
  ['www.site.ru/path', true],
  ['https://ya.ru', true],
  ['site.ru', false],
  ['ftp://site.ru', false],
  ['https://www-site.ru', false],
  ['https://site.r', false],
  ['https://site.ru/a b', false],
  [' https://site.ru', false],
  ['', false],
])('%s: %s', (text, expected) => {
  expect(isUrl(text)).toBe(expected);
});
