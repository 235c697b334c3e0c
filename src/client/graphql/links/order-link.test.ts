/*
 * Runs the order link with an Apollo client and the page's cache, against a server whose answers
 * each test releases by hand. Every request leaves a function in `waiting`, in the order of
 * sending, so a test can answer a later question before an earlier one. Reading the cache
 * afterwards shows whose values have won.
 */
import { ApolloClient, ApolloLink, type FetchResult, gql, Observable } from '@apollo/client/core';
import { expect, it } from 'vitest';
import { createCache } from '../cache/create-cache';
import { createOrderLink } from './order-link';

const Events = gql`
  query Events($from: Time!, $to: Time!) {
    events(from: $from, to: $to) { uid title from to fullDay recurrenceID calendar { uid title } }
  }
`;
/**
 * The lighter question: it asks for the same events as the other, but for no titles.
 */
const Times = gql`
  query Times($from: Time!, $to: Time!) {
    events(from: $from, to: $to) { uid from to fullDay recurrenceID calendar { uid } }
  }
`;
const User = gql`query User { user { name } }`;
const Change = gql`mutation Change { noop }`;

/**
 * Months count from zero, so this is December 2026, from midnight of the first day to 23:59 of the
 * last: day(1, 1) covers one whole day.
 */
const day = (first: number, last: number) => ({
  from: new Date(2026, 11, first).toISOString(),
  to: new Date(2026, 11, last, 23, 59).toISOString(),
});
const calendar = (title: string) => ({ __typename: 'Calendar', uid: 'own', title });
const event = (uid: string, date: number, title = uid) => ({
  __typename: 'Event',
  ...{ uid, title, fullDay: false, recurrenceID: null, calendar: calendar('Мой') },
  from: new Date(2026, 11, date, 10).toISOString(),
  to: new Date(2026, 11, date, 11).toISOString(),
});

/** Each question waits until the test answers it. */
function openPage() {
  // The index is the order of sending, changes and repeated questions included.
  const waiting: ((result: FetchResult) => void)[] = [];
  const server = new ApolloLink(
    () =>
      new Observable((observer) => {
        waiting.push((result) => {
          observer.next(result);
          observer.complete();
        });
      }),
  );
  const cache = createCache();
  const client = new ApolloClient({ cache, link: createOrderLink().concat(server) });
  return {
    client,
    waiting,
    // Each call must reach the server: "network-only" passes over the cache, and without
    // deduplication off, two equal questions would share one request.
    ask: (query: typeof Events, variables = {}) =>
      client.query({
        query,
        variables,
        fetchPolicy: 'network-only',
        context: { queryDeduplication: false },
      }),
    readTitles: (variables: object) =>
      cache
        .readQuery<{ events: { title: string }[] }>({ query: Events, variables })
        ?.events.map(({ title }) => title),
  };
}

it('keeps what a later question has found out, and takes the rest of a late answer', async () => {
  const { ask, waiting, readTitles } = openPage();
  const asked = [ask(Events, day(1, 7)), ask(Events, day(3, 4))];
  waiting[1]?.({ data: { events: [event('moved', 3, 'Новое имя'), event('new', 4)] } });
  await asked[1];
  // Seen from the later answer for days 3 to 4, "moved" is now on day 3 under a new name, and
  // "deleted" is gone from day 4. "first" and "last" lie outside those days, so only this answer
  // knows them.
  const old = [event('first', 1), event('moved', 6, 'Старое имя'), event('deleted', 4), event('last', 7)];
  waiting[0]?.({ data: { events: old } });
  await asked[0];
  expect(readTitles(day(1, 7))?.sort()).toEqual(['first', 'last', 'new', 'Новое имя']);
  expect(readTitles(day(3, 4))?.sort()).toEqual(['new', 'Новое имя']);
  expect(readTitles(day(1, 2))).toEqual(['first']);
});

it('takes from a late answer what a later but lighter question has not asked for', async () => {
  const { client, ask, waiting, readTitles } = openPage();
  const listed = { events: [event('lesson', 1, 'Старое имя')] };
  client.writeQuery({ query: Events, variables: day(1, 7), data: listed });
  const asked = [ask(Events, day(1, 7)), ask(Times, day(1, 7))];
  // The later answer puts the lesson on day 2 and says nothing of its title. The late one has the
  // new title but still day 1, so the right outcome takes one value from each.
  const { title, ...times } = event('lesson', 2, 'Новое имя');
  waiting[1]?.({ data: { events: [times] } });
  await asked[1];
  waiting[0]?.({ data: { events: [event('lesson', 1, title)] } });
  await asked[0];
  expect(readTitles(day(1, 7))).toEqual(['Новое имя']);
  // Day 1 is empty, because the time comes from the later question.
  expect(readTitles(day(1, 1))).toEqual([]);
});

it('keeps the later of two answers to the same question', async () => {
  const { client, ask, waiting } = openPage();
  const asked = [ask(User), ask(User)];
  const answer = (name: string) => ({ data: { user: { __typename: 'User', name } } });
  waiting[1]?.(answer('Новое'));
  await asked[1];
  waiting[0]?.(answer('Старое'));
  await asked[0];
  expect(client.readQuery({ query: User })).toEqual(answer('Новое').data);
  // What a screen shows before the server knows it counts as the latest.
  client.writeQuery({ query: User, ...answer('Ещё новее') });
  // Data written by hand belongs to no numbered question, and must still replace the numbered
  // answer.
  expect(client.readQuery({ query: User })).toEqual(answer('Ещё новее').data);
});

it('asks again for what a change has overtaken, without waiting for the old answer', async () => {
  const { client, ask, waiting, readTitles } = openPage();
  const asked = ask(Events, day(1, 1));
  const change = client.mutate({ mutation: Change });
  waiting[1]?.({ data: { noop: true } });
  await change;
  // The question, the change, and the question once more: the change's answer alone has set off
  // the repeat, while the first request is still open.
  expect(waiting).toHaveLength(3);
  waiting[0]?.({ data: { events: [] } });
  // The link has unsubscribed from the first request, so its empty list never reaches the cache.
  expect(readTitles(day(1, 1))).toBeUndefined();
  waiting[2]?.({ data: { events: [event('created', 1)] } });
  // The promise of the first call settles with the answer to the repeat; the caller notices
  // nothing of the change.
  expect((await asked).data.events).toMatchObject([{ uid: 'created' }]);
});
