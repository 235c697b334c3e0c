/*
 * Checks how an option is found by its value and how typed text narrows a list.
 */
import { expect, it } from 'vitest';
import { containsTypedText, filterOptions, findOptionIndexByValue } from './select-options';

/**
 * Zero is here on purpose: an empty text converted to a number is 0, so a careless comparison
 * would take a cleared value for this option, at index 2.
 */
const numbers = [1, 2, 0].map((value) => ({ value, label: `Офис ${value}` }));

it.each([
  ['a text for a number', '2', false, 1],
  ['a cleared value, which is no zero', '', false, -1],
  ['a cleared value where one may clear', '', true, -1],
  ['no value', undefined, false, -1],
  ['a value that is gone', 7, false, -1],
])('%s', (_name, value, isClearAllowed, index) => {
  expect(findOptionIndexByValue(numbers, value, isClearAllowed)).toBe(index);
});

it('finds by parts of words; whoever has filtered already keeps everything', () => {
  const cities = ['Королёв', 'Орёл', 'Нижний Новгород'].map((label) => ({ value: label, label }));
  const find = (text: string) => filterOptions(cities, text, containsTypedText).map(({ value }) => value);
  // Case does not matter, and 'е' finds 'ё'. In the next check the typed parts stand in another
  // order than the words of the label.
  expect(find('орел')).toEqual(['Орёл']);
  expect(find('новг ниж')).toEqual(['Нижний Новгород']);
  expect(find('')).toHaveLength(3);
  expect(filterOptions(cities, 'орел', false)).toHaveLength(3);
});
