/*
 * Compares `pluralize` with the platform's Russian plural rules for whole numbers from -30 to
 * 1200, negatives included.
 */
import { expect, it } from 'vitest';
import { pluralize } from './plural';

it('agrees with the platform on the form of every whole number', () => {
  const rules = new Intl.PluralRules('ru');
  for (let count = -30; count <= 1200; count++) {
    expect([count, pluralize(count, 'one', 'few', 'many')]).toEqual([count, rules.select(count)]);
  }
});
