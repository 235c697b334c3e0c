/*
 * Holds the light link against the library's full one: the same operation goes through both with a
 * fake `fetch`, and address, request and outcome must be equal. The abort signal is left out of
 * that comparison and has a test of its own.
 */
import { execute, HttpLink as FullHttpLink, gql } from '@apollo/client/core';
import { expect, it, vi } from 'vitest';
import { HttpLink } from './http-link';

const query = gql('query Find($uid: UID!) { event(uid: $uid) { uid } }');
/**
 * `Accept` differs in case from the light link's default header, which it has to replace.
 */
const context = { headers: { 'X-Email': 'anna@korvalo.example', Accept: 'application/json' } };
const answer = { data: { event: null }, errors: [{ message: 'gone' }] };

type Send = (signal?: AbortSignal | null) => Promise<Response>;

/** What goes out, and what the operation hears. */
async function run(Link: typeof HttpLink | typeof FullHttpLink, send: Send) {
  const heard: unknown[] = [];
  const fetch = vi.fn(async (_address: unknown, { signal, headers, ...init }: RequestInit = {}) => {
    // Going through `Headers` gives the names one case and one order, however a link passes them.
    heard.push([init, Object.fromEntries(new Headers(headers))]);
    return send(signal);
  });
  const link = new Link({ uri: ({ operationName }) => `/graphql/${operationName}`, fetch });
  await new Promise<void>((resolve) => {
    // The query does not declare `unused`, so the light link filters it out, and the full one must
    // agree.
    execute(link, { query, variables: { uid: '1', unused: true }, context }).subscribe({
      next: (result) => heard.push(result),
      error: ({ name, message, statusCode, result, bodyText }) =>
        resolve(void heard.push({ name, message, statusCode, result, bodyText })),
      complete: () => resolve(void heard.push('complete')),
    });
  });
  return [fetch.mock.calls[0]?.[0], ...heard];
}

it.each<[string, Send]>([
  ['an answer', async () => Response.json(answer)],
  ['an answer with an error status', async () => Response.json(answer, { status: 403 })],
  ['a foreign page', async () => new Response('<html>')],
  ['something else', async () => Response.json({ status: 'ok' })],
  ['no network', () => Promise.reject(new TypeError('Failed to fetch'))],
])('does with %s what the full link does', async (_name, send) => {
  const light = await run(HttpLink, send);
  // Address, request and at least one outcome: two links that were equally silent would not pass.
  expect(light.length).toBeGreaterThan(2);
  // `send` makes a new response for this second run, as a body can be read only once.
  expect(light).toEqual(await run(FullHttpLink, send));
});

it('gives the request up when nobody waits any more, but not one that is over', async () => {
  const signals: (AbortSignal | null | undefined)[] = [];
  const start = (send: () => Promise<Response>, complete?: () => void) =>
    execute(
      new HttpLink({
        fetch: (_address, init) => {
          signals.push(init?.signal);
          return send();
        },
      }),
      { query, variables: { uid: '1' } },
    ).subscribe({ complete });
  // This request stays open for good, so unsubscribing finds it still running and aborts it.
  start(() => new Promise(() => {})).unsubscribe();
  await new Promise<void>((resolve) => {
    const done = start(
      async () => Response.json(answer),
      () => {
        // `done` is set by now, because the answer arrives asynchronously. The link has let go of
        // its controller before it completes, so this signal stays as it was.
        done.unsubscribe();
        resolve();
      },
    );
  });
  expect(signals.map((signal) => signal?.aborted)).toEqual([true, false]);
});
