/*
 * Runs the Apollo client against a faked page and network, and checks what it sends, holds back,
 * rejects and keeps in localStorage. A test calls start, which loads the modules anew under the
 * chosen flags and resolves to a client together with the documents of that same load. The network
 * answers by operation name unless a test replaces the answer, and what it was sent is read back
 * from page.network.sent. The page variable is shared: it is replaced before a test and closed
 * after it.
 */
import { gql } from '@apollo/client/core';
import type { InternalAxiosRequestConfig } from 'axios';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { loadWithFlags, type PageSetup } from '@/config/testing/load-with-flags';
import { jsonAnswer } from '@/foundation/request/testing/test-network';
import { type ClientPage, closePage, loseAnswer, openPage } from '../testing/client-page';
// Compiled before any test's time runs: each loads the modules afresh.
import './index';
import './transports/rest-call-link';

const API = 'https://api.test/calendar/graphql';
const flags = {
  'all-hosts': { 'oauth-url': 'https://api.test' },
  'cloud-url': 'https://cloud.test/api',
  'network-status-provider': 'navigator',
  'oauth-max-refresh': 0,
  // Pages of other tests must not write into this one's storage.
  'apollo-cache-debounce-time': 3_600_000,
};
/**
 * The arguments are written into the query, so two uses of it are the same question to the cache.
 * Tests that need a second request have to ask with network-only.
 */
const ListDays = gql`query ListDays { holidays(from: "a", to: "b") { date } }`;
const ChangeDay = gql`mutation ChangeDay { noop }`;
const week = { from: '2026-12-07T00:00:00.000Z', to: '2026-12-13T23:59:59.999Z' };

const person = { __typename: 'EventAttendee', email: 'anna@korvalo.test', name: 'Анна', role: 'REQUIRED' };
/**
 * One event as the server would send it, with the __typename values that Apollo's cache works
 * with. Tests spread it and override just what they are about, such as the title or the times.
 */
const event = {
  __typename: 'Event',
  uid: 'A',
  title: 'Планёрка',
  from: '2026-12-09T10:00:00Z',
  to: '2026-12-09T11:00:00Z',
  fullDay: false,
  recurrenceID: null,
  status: 'ACCEPTED',
  call: null,
  color: '',
  description: '',
  calendar: {
    __typename: 'Calendar',
    uid: 'own',
    color: '#9EDBFF',
    isMLCostil: false,
    type: 'PERSONAL',
    title: 'Мой',
    owner: { __typename: 'PublicUser', email: person.email, name: person.name },
  },
  access: 'FULL',
  isVirtual: false,
  isOrganizer: true,
  isDeleted: false,
  inviteMessageInfo: null,
  inviteMessageAttaches: null,
  source: 'WEB',
  customProps: null,
  attendeesCanInvite: true,
  updatedAt: '2026-12-01T00:00:00Z',
  attendeesCount: 0,
  attendeesConnection: {
    __typename: 'Connection',
    edges: [],
    pageInfo: { __typename: 'Page', hasNextPage: false },
  },
  reminders: [],
  recurrence: null,
  organizer: { ...person, status: 'ACCEPTED' },
  location: null,
  attaches: [],
};

let page: ClientPage;

// Startup leaves traces outside the page object: the saved copy in localStorage and the global
// CURRENT_USER. Both are removed here, or a test could find the user or the events of the one
// before. The token request is answered at once with 'token', the value that later shows up in the
// Authorization header and in the REST body.
beforeEach(() => {
  page = openPage();
  page.onTokenAsked = (answer) => answer('SetOauthToken', 'token');
  localStorage.clear();
  Reflect.deleteProperty(globalThis, 'CURRENT_USER');
  page.network.answerWith(answerByName);
});

afterEach(closePage);

function getName({ data }: InternalAxiosRequestConfig): string {
  return JSON.parse(String(data)).operationName;
}

const user = { email: 'anna@korvalo.test', name: 'Анна', workingDays: [], tutorial: 'COMPLETED' };
/**
 * Keyed by operation name. A name that is not listed gets undefined data, which is why the tests
 * that use FetchEvents set an answer of their own.
 */
const answers: Record<string, object> = {
  UserQuery: { user: { ...user, workingTime: { from: '09:00', to: '18:00' }, timezone: null } },
  ListDays: { holidays: [{ date: '2026-12-09', __typename: 'Holiday' }] },
  ChangeDay: { noop: true },
};

function answerByName(config: InternalAxiosRequestConfig) {
  return jsonAnswer({ data: answers[getName(config)] });
}

/**
 * The modules are imported inside the callback so that they load with the flags already set, and
 * the bridge is initialised before the client is asked for. Entries in moreFlags win over the
 * shared flags. The default setup names the user; passing {} as setup leaves the user unknown.
 */
function start(moreFlags = {}, setup: PageSetup = { appConfig: { userEmail: user.email } }) {
  return loadWithFlags(
    { ...flags, ...moreFlags },
    async () => {
      const { MailCoreBridge } = await import('@/storage/bridge');
      MailCoreBridge.get().initializeApp();
      const { getApolloClient } = await import('./index');
      return { ...(await import('./documents')), client: await getApolloClient() };
    },
    setup,
  );
}

/**
 * REST bodies carry no operationName, so such a call is listed with undefined as its name.
 */
const getSent = () => page.network.sent.map((config) => [config.url, getName(config)]);

it('sends operations with the token and what the API wants to know', async () => {
  // Just Date is faked: real timers and promises still run, while the age of the last mutation
  // moves by exact steps.
  vi.useFakeTimers({ toFake: ['Date'] });
  const { client } = await start();
  await client.query({ query: ListDays, fetchPolicy: 'network-only' });
  await client.mutate({ mutation: ChangeDay });
  vi.setSystemTime(Date.now() + 1200);
  await client.query({ query: ListDays, fetchPolicy: 'network-only' });
  // Somebody sets the clock back.
  vi.setSystemTime(Date.now() - 3_600_000);
  await client.query({ query: ListDays, fetchPolicy: 'network-only' });

  expect(getSent()).toEqual([
    [API, 'ListDays'],
    [API, 'ChangeDay'],
    [API, 'ListDays'],
    [API, 'ListDays'],
  ]);
  const headers = page.network.sent.map((config) => config.headers.toJSON());
  const ages = headers.map((sent) => sent['x-last-mutation-age']);
  // Before any mutation the age is -1, and the mutation itself sends none. After 1200 ms the age
  // is 2, so seconds are rounded up. With the clock set back an hour it is 0 and not negative.
  expect(ages).toEqual(['-1', undefined, '2', '0']);
  expect(new Set(headers.map((sent) => sent['x-request-id'])).size).toBe(4);
  expect(headers[0]).toMatchObject({ Authorization: 'Bearer token', 'x-email': user.email });
  const names = headers.flatMap((sent) => Object.keys(sent).map((name) => name.toLowerCase()));
  expect(names).not.toContain('x-csrf-token');
  expect(names).not.toContain('keeper-gql-op-name');
  expect(names).not.toContain('x-offline-calendar-request');
});

it('holds questions while there is no network, but no change', async () => {
  const { client, Contacts } = await start(
    {},
    { appConfig: { userEmail: user.email, networkEnabled: false } },
  );
  const controller = new AbortController();
  const context = { fetchOptions: { signal: controller.signal } };
  // Deduplication is off so that this aborted query has a request of its own and shares none with
  // the equal question asked just below.
  const givenUp = client.query({ query: ListDays, context: { ...context, queryDeduplication: false } });
  controller.abort();
  await expect(givenUp).rejects.toThrow();
  const held = client.query({ query: ListDays });
  page.network.answerWith(loseAnswer);
  await expect(client.mutate({ mutation: ChangeDay })).rejects.toThrow();

  // REST calls take another way.
  page.network.answerWith(() => jsonAnswer({ body: { contacts: [{ 'display-name': 'Борис' }] } }));
  // The context flag sends this mutation to the REST address: queryParams is appended to the path,
  // the token joins the empty body as access_token, and display-name comes back as display_name.
  const { data } = await client.mutate({
    mutation: Contacts,
    variables: { queryParams: '?limit=20', body: {} },
    context: { IS_OAUTH_REST_FLAG: true },
  });
  expect(data?.contacts?.body?.contacts).toEqual([{ display_name: 'Борис' }]);
  const [, call] = page.network.sent;
  expect([call?.url, JSON.parse(String(call?.data))]).toEqual([
    'https://api.test/api/v1/ab/smart?limit=20',
    { access_token: 'token' },
  ]);
  // The two requests are the failed ChangeDay and the REST call. Neither ListDays query has gone
  // out: one was given up, the other is still held.
  expect(page.network.sent).toHaveLength(2);

  // The usual answers must be back before Poll lets the held query go, or it would receive the
  // contacts.
  page.network.answerWith(answerByName);
  globalThis.ExternalRouter?.Poll?.();
  await held;
  expect(getSent()[2]).toEqual([API, 'ListDays']);
});

it.each([
  ['says nothing', () => ({ data: '' })],
  ['fails', () => jsonAnswer({ message: 'down' }, 502)],
  ['is not there', loseAnswer],
])('fails with a network error when the API %s', async (_name, answer) => {
  const { client } = await start();
  page.network.answerWith(answer);
  await expect(client.query({ query: ListDays })).rejects.toMatchObject({
    networkError: expect.any(Error),
    graphQLErrors: [],
  });
});

it('shows the week of the last time when the server is gone', async () => {
  // A debounce of 1 ms gets the copy written during the test. The later starts keep the hour-long
  // default, so they read the copy without soon writing over it.
  const first = await start({ 'apollo-cache-debounce-time': 1 });
  page.network.answerWith(() => jsonAnswer({ data: { events: [event] } }));
  await first.client.query({ query: first.FetchEvents, variables: week });
  const key = `calendar-cache-${user.email}`;
  await vi.waitFor(() => expect(localStorage.getItem(key)).toContain('Планёрка'));

  page.network.answerWith(loseAnswer);
  const second = await start();
  const shown = await second.client.query({ query: second.FetchEvents, variables: week });
  expect(shown.data.events.map(({ title }) => title)).toEqual(['Планёрка']);

  // A damaged copy is no reason not to start.
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  localStorage.setItem(key, '{"ROOT_QUERY":');
  const third = await start();
  await expect(third.client.query({ query: third.FetchEvents, variables: week })).rejects.toThrow();
});

it('keeps at least this week when the copy grows too long', async () => {
  const { client, FetchEvents } = await start({
    'apollo-cache-debounce-time': 1,
    'apollo-cache-max-size': 4,
  });
  // Using the present moment puts this event in the current week whenever the test runs. The other
  // is years old and has a 5000-character description, which makes the copy too long.
  const now = new Date().toISOString();
  const longAgo = { from: '2020-01-01T10:00:00Z', to: '2020-01-01T11:00:00Z' };
  const events = [
    { ...event, title: 'Сегодня', from: now, to: now },
    { ...event, uid: 'B', title: 'Давно', description: 'x'.repeat(5000), ...longAgo },
  ];
  page.network.answerWith(() => jsonAnswer({ data: { events } }));
  await client.query({
    query: FetchEvents,
    variables: { from: '2020-01-01T00:00:00Z', to: '2030-01-01T00:00:00Z' },
  });
  const readCopy = () => localStorage.getItem(`calendar-cache-${user.email}`);
  // Waiting for today's event comes first: until a copy has been written, the absence of the old
  // one proves nothing.
  await vi.waitFor(() => expect(readCopy()).toContain('Сегодня'));
  expect(readCopy()).not.toContain('Давно');
});

it('asks who the user is when nobody has said so', async () => {
  const { client } = await start({ 'apollo-cache-debounce-time': 1 }, {});
  // Checked straight after start, so the client must not be handed out before the user's answer
  // has arrived. The same email then appears in the x-email header and in the storage key.
  expect(globalThis).toMatchObject({ CURRENT_USER: { email: user.email } });
  await client.query({ query: ListDays });
  expect(page.network.sent.at(-1)?.headers.get('x-email')).toBe(user.email);
  await vi.waitFor(() =>
    expect(localStorage.getItem(`calendar-cache-${user.email}`)).toContain('2026-12-09'),
  );
});

it('keeps no copy for a user whom it does not know', async () => {
  page.network.answerWith(loseAnswer);
  const { client } = await start({ 'apollo-cache-debounce-time': 1 }, {});
  page.network.answerWith(answerByName);
  await client.query({ query: ListDays });
  // An absence can't be waited for, so the test gives the 1 ms debounce 50 ms in which a copy
  // would have been written.
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(localStorage.getItem('calendar-cache-')).toBeNull();
});
