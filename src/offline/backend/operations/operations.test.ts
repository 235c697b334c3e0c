/*
 * Checks how stubbed operations are recognised, by name or by root field, and that a mark among
 * the variables can be set and removed.
 */
import { parse } from 'graphql';
import { expect, it } from 'vitest';
import { isOfflineOnly, isStubbedOperation, isStubbedQuery, markOfflineOnly, unmarkOfflineOnly } from '.';

// In `busy: freebusy` the field's name counts, not its alias.
it.each([
  ['by its name', 'FetchAttendeesEvent', '{ event { uid } }', true],
  ['by a root field', 'Anything', 'query ($a: Int) { user { name } busy: freebusy { user } }', true],
  ['by a root field of a fragment', 'Anything', '{ ...F } fragment F on Query { seriesByRRule }', true],
  ['not by a deeper field', 'Anything', '{ events { intersectingEvents { uid } } }', false],
])('knows a stubbed operation %s', (_name, operationName, text, expected) => {
  const query = parse(text);
  expect(isStubbedOperation({ operationName, query })).toBe(expected);
  expect(isStubbedQuery({ queryName: operationName, query })).toBe(expected);
});

it('marks variables in place and takes the mark off again', () => {
  const variables = markOfflineOnly();
  expect(isOfflineOnly({ variables })).toBe(true);
  unmarkOfflineOnly({ variables });
  expect(variables).toEqual({});
  // `unmarkOfflineOnly` takes an operation, as above, or the bare variables, as here.
  unmarkOfflineOnly(markOfflineOnly(variables));
  expect(isOfflineOnly({ variables })).toBe(false);
});
