/*
 * Pins how values fill the named places. Filling is a single pass, so "{count}" arriving inside a
 * value stays as it is; 0 is written, null leaves nothing, and an absent name keeps its braces.
 */
import { expect, it } from 'vitest';
import { formatMessage, NBSP } from '.';

it.each([
  ['plain text', 'Без названия', undefined, 'Без названия'],
  ['several arguments', '{subject} по {object}', { subject: 'каждый день', object: 5 }, 'каждый день по 5'],
  [
    'one argument twice',
    'на{nbsp}отели, ж/д и{nbsp}билеты',
    { nbsp: NBSP },
    `на${NBSP}отели, ж/д и${NBSP}билеты`,
  ],
  ['a value that looks like an argument', '{title} и {count}', { title: '{count}', count: 2 }, '{count} и 2'],
  ['zero is shown, nothing is not', '{count}{unit}', { count: 0, unit: null }, '0'],
  ['a missing value', 'Привет, {name}', {}, 'Привет, {name}'],
])('%s', (_name, defaultMessage, values, expected) => {
  expect(formatMessage({ id: 'test', defaultMessage }, values)).toBe(expected);
});
