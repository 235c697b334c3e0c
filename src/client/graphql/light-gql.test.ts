/*
 * Holds the small `gql` to the full parser: every shared document is printed, parsed by the other
 * `gql` and printed again for comparison. A template then shows how texts and repeated fragments
 * are joined.
 */
import { print as printLight } from '@0no-co/graphql.web';
import { gql as fullGql } from '@apollo/client/core';
import { type DocumentNode, print } from 'graphql';
import { expect, it } from 'vitest';
import * as documents from './documents';
import { gql } from './light-gql';

const isDocument = (value: unknown): value is DocumentNode =>
  Reflect.get(Object(value), 'kind') === 'Document';

it('sends every shared operation as the full parser would', () => {
  const all = Object.values<unknown>(documents).filter(isDocument);
  // An empty list would let the loop below pass without comparing anything.
  expect(all.length).toBeGreaterThan(10);
  for (const document of all) {
    expect(print(fullGql(printLight(gql(document.loc?.source.body ?? ''))))).toBe(print(document));
  }
});

it('keeps texts in arguments as they are, and each fragment once', () => {
  const fragment = gql('fragment Who on User { email }');
  const text = JSON.stringify('и\\"ван, \n@x.ru');
  const document = gql`mutation { add(email: ${text}) { ...Who } } ${fragment} ${fragment}`;
  expect(printLight(document)).toContain(`email: ${text}`);
  // The mutation and one `Who`, though the joined source holds it twice.
  expect(document.definitions).toHaveLength(2);
});
