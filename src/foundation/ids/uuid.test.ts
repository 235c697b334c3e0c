/*
 * Checks the layout of one generated id, including its version and variant digits.
 */
import { expect, it } from 'vitest';
import { createUuid } from './index';

it('makes version 4 ids', () => {
  expect(createUuid()).toMatch(/^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/);
});
