/*
 * Checks when the ahead link passes an early answer on to a later question and when it sends that
 * question itself. The server counts what reaches it, so the number in an answer tells which
 * request it came from. The link keeps its early answer in module state, so each test here uses it
 * up or has it dropped before the next begins.
 */
import { ApolloLink, execute, type FetchResult, gql, Observable, toPromise } from '@apollo/client/core';
import { afterEach, expect, it, vi } from 'vitest';
import { noteChange } from '../cache/answer-order';
import { ASKED_AHEAD, createAheadLink } from './ahead-link';

const query = gql`
  query FetchEvents {
    events
  }
`;

const refusal: FetchResult = { errors: [{ message: 'refused' }] };
const failure = new Error('failed');

afterEach(() => vi.useRealTimers());

/** The server answers with the number of the question, but with `first` at first. */
function createPage(first?: FetchResult | Error | Observable<FetchResult>) {
  let count = 0;
  const server = new ApolloLink(() => {
    count += 1;
    // A prepared `first` counts too, so the answer after it is 2.
    if (!first || count > 1) return Observable.of({ data: { count } });
    if (first instanceof Observable) return first;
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
  // The early question took 1 and tomorrow's took 2. Today's gets the early 1 and uses it up, so
  // its repeat goes out as 3.
  expect([await ask({ from: 'today' }), await ahead, await ask({ from: 'today' })]).toEqual([1, 1, 3]);
});

it('asks anew for an answer that has waited for long, not for one that is long on its way', async () => {
  // Only the clock that the link reads is faked; promises and other timers run as usual.
  vi.useFakeTimers({ toFake: ['performance'] });
  let arrive = () => {};
  const slow = new Observable<FetchResult>((observer) => {
    arrive = () => {
      observer.next({ data: { count: 'slow' } });
      observer.complete();
    };
  });
  const ask = createPage(slow);
  const ahead = ask({}, true);
  vi.advanceTimersByTime(15_000);
  // Asked before `arrive`, so no arrival time is noted and the 15 seconds do not count as waiting.
  const screen = ask({});
  arrive();
  expect([await ahead, await screen]).toEqual(['slow', 'slow']);

  await ask({}, true);
  vi.advanceTimersByTime(15_000);
  // This answer had arrived before the 15 seconds passed, which is over the limit of 10. The slow
  // request was 1, the early one 2, this one 3.
  expect(await ask({})).toBe(3);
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
  // Only the failure rejects; the refusal resolves without data.
  await ask({}, true).catch(() => undefined);
  expect(await ask({})).toBe(2);
});
