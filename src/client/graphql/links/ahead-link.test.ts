import { ApolloLink, execute, type FetchResult, gql, Observable, toPromise } from '@apollo/client/core';
import { expect, it } from 'vitest';
import { noteChange } from '../cache/answer-order';
import { ASKED_AHEAD, createAheadLink } from './ahead-link';

const query = gql`
  query FetchEvents {
    events
  }
`;

const refusal: FetchResult = { errors: [{ message: 'refused' }] };
const failure = new Error('failed');

/** The server answers with the number of the question, but with `first` at first. */
function createPage(first?: FetchResult | Error) {
  let count = 0;
  const server = new ApolloLink(() => {
    count += 1;
    if (!first || count > 1) return Observable.of({ data: { count } });
    return first instanceof Error
      ? new Observable((observer) => observer.error(first))
      : Observable.of(first);
  });
  const link = createAheadLink().concat(server);
  return async (variables: object, isAhead = false) =>
    (await toPromise(execute(link, { query, variables, context: { [ASKED_AHEAD]: isAhead } }))).data?.count;
}

it('gives the answer that was asked for ahead to the first such question alone', async () => {
  const ask = createPage();
  const ahead = ask({ from: 'today' }, true);
  expect(await ask({ from: 'tomorrow' })).toBe(2);
  expect([await ask({ from: 'today' }), await ahead, await ask({ from: 'today' })]).toEqual([1, 1, 3]);
});

it('hands on nothing that a change has overtaken', async () => {
  const ask = createPage();
  await ask({}, true);
  noteChange();
  expect(await ask({})).toBe(2);
});

it.each([
  ['failure', failure],
  ['refusal', refusal],
])('hands on no %s', async (_name, first) => {
  const ask = createPage(first);
  await ask({}, true).catch(() => undefined);
  expect(await ask({})).toBe(2);
});
