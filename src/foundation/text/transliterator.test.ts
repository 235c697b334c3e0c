/*
 * Checks both directions of the transliterator and its limit on variants.
 */
import { expect, it } from 'vitest';
import { createTransliterator } from './index';

it.each([
  ['Щербаков', 'shcherbakov'],
  ['ДМИТРИЙ', 'dmitry'],
  ['Александр', 'alexandr'],
  ['dmitry', 'дмитрий'],
  ['Shcherbakov', 'щербаков'],
  ['Yulia 2', 'юлия 2'],
])('finds %s in the other alphabet among the first variants', (typed, expected) => {
  // For ДМИТРИЙ, "ий" is one group with y as its second spelling, so dmitry has rarity 1 and still
  // survives the limit of 3.
  expect(createTransliterator({ maxTranslits: 3 })(typed)).toContain(expected);
});

it('limits the variants and has none for a text without letters', () => {
  expect(createTransliterator({ maxTranslits: 3 })('Yevgeniya Vyacheslavovna')).toHaveLength(3);
  expect(createTransliterator()('8 (495) 1')).toEqual([]);
});
