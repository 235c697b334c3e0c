/*
 * Checks which questions reach the server, and which answers reach the screen, while the offline
 * layer is still loading. The flag for unsent changes decides both times: before the question, and
 * again when its answer arrives.
 */
import { ApolloClient, ApolloLink, execute, gql, InMemoryCache, Observable } from '@apollo/client/core';
import { expect, it, vi } from 'vitest';
import { noop } from '@/foundation/functions';
import { unsentFlag } from '@/offline/status';
import { startOffline } from './start-offline';

// A promise that never settles keeps the layer loading, so only the loading link is at work.
vi.mock('@/offline/layer', () => new Promise(noop));

it.each([
  [false, ['FetchEvents']],
  [true, []],
])('while the layer loads and changes wait (%s), the server is asked %o', (isWaiting, expected) => {
  const asked: string[] = [];
  const link = new ApolloLink(({ operationName }) => {
    asked.push(operationName);
    return Observable.of({ data: { events: [] } });
  });
  const client = new ApolloClient({ cache: new InMemoryCache(), link });
  unsentFlag.set(isWaiting);

  startOffline('anna@korvalo.example', client);
  void client.query({ query: gql('query FetchEvents { events { uid } }') });

  // Read without awaiting: the question has to go out in the same tick, and with changes waiting
  // the query stays pending.
  expect(asked).toEqual(expected);
});

it('shows no answer that is without a change which has come to light since the question', () => {
  const answers: (() => void)[] = [];
  const link = new ApolloLink(
    () => new Observable((observer) => void answers.push(() => observer.next({ data: { events: [] } }))),
  );
  const client = new ApolloClient({ cache: new InMemoryCache(), link });
  unsentFlag.set(false);
  startOffline('anna@korvalo.example', client);
  const show = vi.fn();
  const ask = () =>
    execute(client.link, { query: gql('query FetchEvents { events { uid } }') }).subscribe(show);
  ask();
  ask();

  answers[0]?.();
  expect(show).toHaveBeenCalledOnce();
  // The second question had already gone out, so its answer is dropped on arrival and the count
  // stays at one.
  unsentFlag.set(true);
  answers[1]?.();
  expect(show).toHaveBeenCalledOnce();
});
