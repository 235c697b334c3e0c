/*
 * Sends sample values through the cleaners inside real log entries and compares what is left. The
 * fixtures pair a GraphQL operation and an HTTP request, both holding secrets, with their expected
 * short forms. The table covers full cleaning of single kinds; the tests after it cover errors,
 * light cleaning of a tree, cleaning in idle time and values that throw when read.
 */
import { AxiosError, AxiosHeaders, type InternalAxiosRequestConfig } from 'axios';
import { parse } from 'graphql';
import { expect, it, vi } from 'vitest';
import { createLogEntry, createScopeEntry } from '../log-entry';
import { cleanLogEntries, cleanLogEntriesIdle, cleanLogEntry } from './clean-log-entries';

const CUT = '<<CUT>>';
/**
 * Makes the value the only argument of an entry and reads it back, so it passes both steps: first
 * the cleaners that know kinds of objects, then the one that cuts secrets.
 */
const clean = (value: unknown) =>
  cleanLogEntries([createLogEntry('info', null, null, [value])])[0]?.args?.[0];

const text = 'query FetchEvents { events { uid } }';
/**
 * The parser keeps its source under `loc.source.body`, which is why the cleaned query equals
 * `text` to the letter.
 */
const query = parse(text);
const operation = { query, operationName: 'FetchEvents', variables: { email: 'a@b.ru', first: 5 } };
const cleanOperation = { operationName: 'FetchEvents', variables: { email: CUT, first: 5 }, query: text };
const headers = new AxiosHeaders({ Authorization: 'Bearer abc.def', 'x-host': 'h1' });
/**
 * `adapter` alone marks this as a request. Neither it nor `timeout` is among the members that are
 * kept.
 */
const config = { url: '/u?access_token=abc', method: 'get', headers, adapter: 'xhr', timeout: 5 };
const cleanConfig = {
  url: `/u?access_token=${CUT}`,
  method: 'get',
  headers: { Authorization: CUT, 'x-host': 'h1' },
  __typename: 'HttpRequestConfig',
};

// Columns: the name, the logged value and what is left of it. The bare document ends as a query
// within a query: its outer record is no operation and stays, and only the member is shortened.
it.each([
  ['an operation', operation, cleanOperation],
  ['a document', { query }, { query: { query: text } }],
  [
    'a watched query',
    { queryId: '1', query, queryName: 'FetchEvents', options: { variables: { first: 1 } }, observers: [] },
    { queryName: 'FetchEvents', query: text, variables: { first: 1 } },
  ],
  ['a request', config, cleanConfig],
  [
    'an answer',
    { config, headers: {}, status: 200, data: { ok: true }, request: {} },
    { config: cleanConfig, status: 200, headers: {}, data: { ok: true }, __typename: 'HttpResponse' },
  ],
  [
    'an event deep inside',
    { list: [{ uid: 'e', recurrenceID: null, title: 't', calendar: { uid: 'c' }, description: 'long' }] },
    { list: [{ uid: 'e', calendarID: 'c', recurrenceID: null, title: 't', __typename: 'Event' }] },
  ],
  [
    'a calendar',
    { uid: 'c', type: 'PRIVATE', isDefault: true, title: 't', events: [] },
    { uid: 'c', title: 't', type: 'PRIVATE', access: undefined, __typename: 'Calendar' },
  ],
  [
    'a contact',
    { id: 1, display_name: 'd', priority: 2, name: 'n', email: 'a@b.ru', phones: [] },
    { id: 1, display_name: 'd', name: 'n', email: CUT, __type: 'AddressbookContact' },
  ],
])('keeps little of %s', (_name, value, expected) => {
  expect(clean(value)).toEqual(expected);
});

it('turns errors into records without the request that they carry', () => {
  // The same request hangs on the error and on its response, so the secrets could get out by
  // several ways: the address, the headers, the answer's data and the message.
  const request = config as unknown as InternalAxiosRequestConfig;
  const response = { config: request, headers: {}, status: 401, statusText: '', data: { token: 'abc' } };
  const error = new AxiosError('refused: Bearer abc.def', 'ERR_BAD_REQUEST', request, {}, response);
  const cleaned = clean({ error });
  expect(cleaned).toEqual({
    error: {
      name: 'AxiosError',
      message: `refused: Bearer ${CUT}`,
      stack: expect.any(String),
      code: 'ERR_BAD_REQUEST',
      status: 401,
    },
  });
  // The stack is only matched as some string above, yet it may repeat the message. Searching the
  // whole text covers it.
  expect(JSON.stringify(cleaned)).not.toContain('abc');
});

it('cleans whole trees and leaves the originals alone', () => {
  const scope = createScopeEntry('info', null, null, ['load', operation]);
  const event = { uid: 'e', recurrenceID: null, title: 't', description: 'long', token: 'abc' };
  // The same event twice in one list: the second becomes a cycle text, as any object met before
  // does, even without a real loop. The entry without arguments keeps null.
  scope.entries.push(createLogEntry('info', null, null, [event, event]), createLogEntry('info'));
  const cleaned = cleanLogEntry(scope);
  expect(cleaned.args).toEqual(['load', cleanOperation]);
  // Light: an event stays whole but for its secrets.
  expect(cleaned.entries.map(({ args }) => args)).toEqual([
    [{ ...event, token: CUT }, '[object Object](cycle)'],
    null,
  ]);
  // The cleaned tree is a copy, so the original still has its own argument and its uncut token.
  expect([scope.args?.[1], event.token]).toEqual([operation, 'abc']);
});

it('cleans long lists in slices, in their order', async () => {
  vi.useFakeTimers();
  const entries = Array.from({ length: 300 }, (_, index) => createLogEntry('info', null, null, [{ index }]));
  // Not awaited here: the work waits for idle time, and under fake timers it moves on only once
  // they are run.
  const cleaned = cleanLogEntriesIdle(entries);
  await vi.runAllTimersAsync();
  expect(await cleaned).toEqual(cleanLogEntries(entries));
  vi.useRealTimers();
});

it('survives what cannot be read', () => {
  const value = {
    get broken() {
      throw new Error('no');
    },
  };
  // The getter throws while the members of `value` are read, so the error text takes the place of
  // that record alone and the argument around it survives.
  expect(clean({ value, self: globalThis })).toMatchObject({ value: '[Error: no]' });
});
