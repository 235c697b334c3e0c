/*
 * Gives hand-made answers and errors to the functions that judge failures, and compares the
 * status, the refusal type or the verdict. The three helpers nest: a list from `typed` goes into a
 * GraphQL error directly, or into the data of an HTTP error that becomes its `networkError`. The
 * tables thus tell what the API has said itself from what somebody in between has answered.
 */
import { AxiosError, type AxiosResponse, CanceledError } from 'axios';
import { expect, it } from 'vitest';
import {
  getErrorStatus,
  getRefusalType,
  getResponseStatus,
  isServerAway,
  isTransportFailure,
} from './api-error-status';

const typed = (...types: string[]) => types.map((type) => ({ message: type, extensions: { type } }));
const graphqlError = (graphQLErrors: unknown[], networkError: unknown = null) =>
  Object.assign(new Error('failed'), { graphQLErrors, networkError });
const httpError = (status: number, data: unknown = '') =>
  new AxiosError('failed', '', undefined, undefined, { status, data } as AxiosResponse);

// `not_found` is 404 and `internal` 500, so the highest gives 500. `toString` is a member that
// plain objects inherit: a lookup without the check of own keys would find a function there, so
// the answer's 200 has to stand.
it.each([
  ['the highest type', { status: 200, data: { errors: typed('not_found', 'internal') } }, 500],
  ['a type before the status', { status: 502, data: { errors: typed('unauthorized') } }, 401],
  ['the status of an error page', { status: 502, data: '<html>' }, 502],
  ['a type that nobody knows', { status: 200, data: { errors: typed('toString') } }, 200],
  ['nothing', {}, 400],
])('reads from an answer %s', (_name, answer, status) => {
  expect(getResponseStatus(answer)).toBe(status);
});

// The number is for `getErrorStatus`, the flag for `isTransportFailure`. A type in the answer
// decides the flag: a 500 with `panic` comes from the API, a 502 with a page does not. A token
// refused with 403 counts as 401, read from the `cause`. A REST error is no transport failure,
// whatever its status.
it.each<[string, unknown, number, boolean]>([
  ['refused by the API', graphqlError(typed('not_found')), 404, false],
  ['broken in the API', graphqlError(typed('panic')), 500, false],
  ['refused without a type', graphqlError([{ message: 'x' }]), 400, false],
  [
    'refused with a status of its own',
    graphqlError([], httpError(400, { errors: typed('invalid') })),
    400,
    false,
  ],
  [
    'broken with a status of its own',
    graphqlError([], httpError(500, { errors: typed('panic') })),
    500,
    false,
  ],
  ['lost at a gateway', graphqlError([], httpError(502, '<html>')), 502, true],
  [
    'lost at a gateway, as the GraphQL client tells it',
    graphqlError([], Object.assign(new Error('x'), { statusCode: 503, result: {} })),
    503,
    true,
  ],
  ['without a token', graphqlError([], new Error('Failed to fetch access token.')), 0, true],
  [
    'refused with its token',
    graphqlError([], Object.assign(new Error('access token denied'), { cause: httpError(403, '<html>') })),
    401,
    true,
  ],
  ['late', graphqlError([], new AxiosError('timeout exceeded', 'ECONNABORTED')), 0, true],
  ['given up', graphqlError([], new CanceledError()), 0, true],
  ['held back by a challenge', graphqlError([], httpError(429)), 429, true],
  [
    "answered by somebody else's page",
    graphqlError([], Object.assign(new Error('x'), { statusCode: 200, bodyText: '<html>' })),
    200,
    true,
  ],
  ['refused as too long on the way', graphqlError([], httpError(413, '<html>')), 413, true],
  ['of a REST call', httpError(503), 503, false],
  ['of anything else', new Error('x'), 400, false],
])('judges a failure: %s', (_name, error, status, isTransport) => {
  expect([getErrorStatus(error), isTransportFailure(error)]).toEqual([status, isTransport]);
});

// One passing type is enough to undo a refusal: `invalid` alone would be returned, but `internal`
// beside it gives nothing. `unauthorized` and `user_not_exists` have statuses of 4xx too, and are
// left out as they concern the user.
it.each<[string, unknown, string | undefined]>([
  ['the API refuses it', graphqlError(typed('forbidden')), 'forbidden'],
  ['it does so with a status too', graphqlError([], httpError(400, { errors: typed('invalid') })), 'invalid'],
  ['a part of it has run into trouble', graphqlError(typed('invalid', 'internal')), undefined],
  ['the token is old', graphqlError(typed('unauthorized')), undefined],
  ["the token's user has no calendar yet", graphqlError(typed('user_not_exists')), undefined],
  ['a foreign page says that it is not there', graphqlError([], httpError(404, '<html>')), undefined],
  ['somebody answers in a similar form', graphqlError([{ message: 'not found' }]), undefined],
])('takes an operation for refused for good only when the API says so: %s', (_name, error, type) => {
  expect(getRefusalType(error)).toBe(type);
});

it('takes for away who has not looked at a change, and not who has turned it down', () => {
  // Without a `result` there are no typed errors to read, so the status code alone decides.
  const answer = (statusCode: number) =>
    graphqlError([], Object.assign(new Error('x'), { statusCode, bodyText: '<html>' }));
  const loginPage = answer(200);
  const noNetwork = graphqlError([], new AxiosError('Network Error', 'ERR_NETWORK'));
  // These are 200, 0 and 502: below 400 or above 500.
  expect([loginPage, noNetwork, answer(502)].map(isServerAway)).toEqual([true, true, true]);
  // Exactly 500 does not count as away, nor does 413 or the 400 of `invalid`.
  expect([answer(413), answer(500), graphqlError(typed('invalid'))].map(isServerAway)).not.toContain(true);
});
