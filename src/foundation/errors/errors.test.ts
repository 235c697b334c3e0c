/*
 * Runs the error helpers through their public index against real Axios and Apollo errors, so the
 * checks that go by marks and members are held to what those libraries really build. Small
 * factories make the wrapped errors, and one table puts every sample through all four classifiers
 * at once. The rest covers cause chains, conversion of thrown values and the reading of GraphQL
 * documents.
 */
import { gql } from '@apollo/client';
import { ApolloError } from '@apollo/client/errors';
import { AxiosError, type AxiosResponse, CanceledError } from 'axios';
import { expect, it } from 'vitest';
import {
  AbortedByController,
  CoreError,
  getOperationName,
  hasResultErrors,
  isAbortError,
  isAuthError,
  isMutationDocument,
  isNetworkError,
  isTimeoutError,
  isTokenErrorResponse,
  isTokenErrorResult,
  markNetworkError,
  markTimeoutError,
  toError,
  withAbortSignal,
} from './index';

/**
 * The response is the fifth argument; code, config and request stay undefined, so that status and
 * data alone decide the verdict.
 */
const httpError = (status: number, data: unknown = null) => {
  const response = { status, data } as AxiosResponse;
  return new AxiosError('failed', undefined, undefined, undefined, response);
};
/**
 * With no message given, ApolloError takes over that of the network error, which is how "timeout
 * exceeded" reaches isTimeoutError.
 */
const graphqlError = (networkError: Error) => new ApolloError({ networkError });
const named = (name: string) => Object.assign(new Error(name), { name });

it.each([
  [undefined, '[kind:UNKNOWN]. no', {}],
  ['low', '[kind:UNKNOWN]. no\ncaused by: low', { cause: 'low' }],
  [{ a: 1 }, '[kind:UNKNOWN]. no\ncaused by: Unknown error: {"a":1}', { cause: { a: 1 } }],
])('keeps the cause %o as it was thrown', (cause, message, members) => {
  // The message shows the cause as text, while the member keeps the thrown value itself, even one
  // that is no error.
  const error = new CoreError('no', { cause });
  expect(error.message).toBe(message);
  expect(error).toMatchObject(members);
  // An empty members object matches any error, so the absence of a cause needs its own check.
  expect('cause' in error).toBe(cause !== undefined);
});

it('finds errors along the chain of causes, however it ends', () => {
  const deep = new CoreError('deep', { kind: 'A/B' });
  const chain = Object.assign(new Error('1'), { cause: Object.assign(new Error('2'), { cause: deep }) });
  expect(CoreError.findByKind(chain, 'A/B')).toBe(deep);
  // The depth counts errors looked at, the outermost included: 2 covers "1" and "2", and the
  // third, which matches, is not reached.
  expect(CoreError.findByKind(chain, 'A/B', 2)).toBeNull();
  // Two errors that cause each other: the search must end at the first one it meets again.
  const [one, two] = [new Error('one'), new Error('two')];
  Object.assign(one, { cause: two });
  Object.assign(two, { cause: one });
  expect(CoreError.find(one, () => false)).toBeUndefined();
  // Cast looks at the outer error only, not at its causes.
  expect(CoreError.cast(chain, null)).toBeNull();
});

it('makes an error of whatever was thrown', () => {
  const error = new Error('own');
  expect(toError(error)).toBe(error);
  // Only plain objects are described as JSON; a list goes through String and so loses its
  // brackets.
  expect([toError('text'), toError(7), toError([1, 2]), toError(null)].map(({ message }) => message)).toEqual(
    ['text', 'Unknown error: 7', 'Unknown error: 1,2', 'Unknown error: null'],
  );
});

// Each row lists all the verdicts that must hold, so an unexpected extra one fails as well. Status
// 591 counts as a network failure but 503 does not, and an abort is found under one GraphQL
// wrapper, not under two.
it.each([
  ['no error', null, []],
  ['a network failure', new AxiosError('Network Error'), ['network']],
  ['code 0', new AxiosError('x', '0'), ['network']],
  ['status 591', httpError(591), ['network']],
  ['status 503', httpError(503), []],
  ['a GraphQL network failure', graphqlError(new Error('Network Error')), ['network']],
  ['a GraphQL answer of 591', graphqlError(Object.assign(new Error('x'), { statusCode: 591 })), ['network']],
  ['status 591 under GraphQL', graphqlError(httpError(591)), ['network']],
  ['a GraphQL time-out', graphqlError(new Error('timeout exceeded')), ['timeout']],
  ['a marked error', markNetworkError(markTimeoutError(new Error('x'), true), true), ['network', 'timeout']],
  ['an unmarked error', markNetworkError(new Error('x'), false), []],
  ['a cancelled request', new CanceledError(), ['abort']],
  ['an own abort', new AbortedByController(''), ['abort']],
  ['an abort under GraphQL', graphqlError(named('AbortError')), ['abort']],
  ['an abort two levels down', graphqlError(graphqlError(named('AbortError'))), []],
  ['status 401', httpError(401), ['auth']],
  ['a refused token', httpError(400, { errors: [{ message: 'x token_invalid' }] }), ['auth']],
  ['a refused GraphQL call', new ApolloError({ graphQLErrors: [{ message: 'no_auth' }] }), ['auth']],
  ['a refusing envelope', { status: 403, body: 'token' }, ['auth']],
])('classifies %s', (_name, error, expected) => {
  // The order of these keys is the order in which a row must list its names, as with network
  // before timeout.
  const verdicts = {
    network: isNetworkError,
    timeout: isTimeoutError,
    abort: isAbortError,
    auth: isAuthError,
  };
  const found = Object.entries(verdicts).filter(([, test]) => test(error));
  expect(found.map(([name]) => name)).toEqual(expected);
});

it('sees a refused token behind a successful answer only where GraphQL answers are expected', () => {
  const result = { ok: true, response: { data: { errors: [{ message: 'token_invalid' }] } } };
  // The second function looks for refusals in an envelope with status and body, so a GraphQL
  // errors list in the data means nothing to it.
  expect([isTokenErrorResult(result), isTokenErrorResponse(result)]).toEqual([true, false]);
  expect(isTokenErrorResponse({ ok: true, response: { data: { status: 403, body: 'token' } } })).toBe(true);
});

it('reads GraphQL documents and results', () => {
  const fragment = 'fragment F on Event { uid }';
  expect(getOperationName(gql`mutation Save { save }`)).toBe('Save');
  // The name is read from the first definition only, here a fragment, whereas the mutation test
  // below searches all definitions.
  expect(getOperationName(gql(`${fragment} query Q { e { ...F } }`))).toBe('unknown');
  expect(isMutationDocument(gql(`${fragment} mutation M { e { ...F } }`))).toBe(true);
  // Missing data counts as a failure even when no errors are listed.
  expect([
    hasResultErrors({ data: {} }),
    hasResultErrors({ data: null }),
    hasResultErrors({ data: {}, errors: [1] }),
  ]).toEqual([false, true, true]);
  const controller = new AbortController();
  const context = { fetchOptions: { signal: controller.signal } };
  // A controller and its bare signal must give the same context, and no source gives an empty
  // object that can still be spread.
  expect([withAbortSignal(), withAbortSignal(controller), withAbortSignal(controller.signal)]).toEqual([
    {},
    context,
    context,
  ]);
});
