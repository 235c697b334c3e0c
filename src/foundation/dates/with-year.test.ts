/*
 * Checks that 29 February 2028 moved to 2029 becomes 28 February.
 */
import { expect, it } from 'vitest';
import { withYear } from './with-year';

it('keeps a leap day in February of another year', () => {
  expect(withYear(new Date(2028, 1, 29), 2029)).toEqual(new Date(2029, 1, 28));
});
