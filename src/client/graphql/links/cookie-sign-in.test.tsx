/*
 * Sends queries from a real client through the whole link chain to a fake network and looks at the
 * requests that come out. Most tests refuse an operation and check how its host recovers: by a
 * renewed cookie, the native app's sign-in or the messenger's sign-on. The others cover sign-in
 * code that fails to load and the marks put on requests. `start` must run before a test touches
 * the modules the chain uses, because it loads them with that test's flags.
 */
import { ApolloClient, gql, InMemoryCache } from '@apollo/client/core';
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';
import { jsonAnswer } from '@/foundation/request/testing/test-network';
import { type ClientPage, closePage, openPage } from '../../testing/client-page';
// Compiled before any test's time runs: each loads the modules afresh.
import './create-link-chain';

const ListDays = gql`query ListDays { holidays(from: "a", to: "b") { date } }`;
const data = { holidays: [{ __typename: 'Holiday', date: '2026-12-09' }] };
const flags = { 'external-auth': false, 'network-status-provider': 'navigator', 'expose-app-devtools': true };

let page: ClientPage;
let cookies: string;

beforeEach(() => {
  page = openPage();
  cookies = 'other=1';
  // A getter, so that a value assigned to `cookies` in the middle of a test is what the links read
  // next.
  vi.spyOn(document, 'cookie', 'get').mockImplementation(() => cookies);
});

afterEach(closePage);

async function start(appSource?: string, moreFlags = {}) {
  // Both modules come from one load. Otherwise `setupMessengerSignOn` could set the handlers in
  // another copy than the one the chain reads.
  const { createLinkChain, setupMessengerSignOn } = await loadWithFlags(
    { ...flags, ...moreFlags },
    async () => ({ ...(await import('./create-link-chain')), ...(await import('./messenger-sign-on')) }),
    { appSource },
  );
  const client = new ApolloClient({ cache: new InMemoryCache(), link: createLinkChain() });
  return {
    client,
    setupMessengerSignOn,
    // Goes past the cache, since a repeated query would otherwise be answered from there and never
    // reach the links.
    ask: () => client.query({ query: ListDays, fetchPolicy: 'network-only' }),
  };
}

/** Refuses the first operation with that message. */
function refuseOnce(message: string): void {
  let isRefused = false;
  page.network.answerWith(({ method }) => {
    // The only GET in these tests is the renewal call. The value is percent-encoded, so the header
    // has to show it decoded, as "new value".
    if (method === 'get') cookies = 'other=1; calendarapi_csrf=new%20value';
    if (method === 'get' || isRefused) return jsonAnswer({ data });
    isRefused = true;
    return jsonAnswer({ errors: [{ message }] });
  });
}

const getSent = () => page.network.sent.map(({ method, url }) => `${method} ${url}`);

it('renews the cookie against forged requests, whatever comes of it', async () => {
  refuseOnce('csrf token is stale');
  const { ask } = await start();
  expect((await ask()).data).toEqual(data);
  expect(getSent()).toEqual([
    'post http://localhost:3000/graphql',
    'get /graphql?query={user{email}}',
    'post http://localhost:3000/graphql',
  ]);
  // Index 1 is the renewal itself; 0 is the refused request, sent while there was no such cookie,
  // and 2 is its repeat.
  const tokens = page.network.sent.map(({ headers }) => headers.get('x-csrf-token'));
  expect([tokens[0], tokens[2]]).toEqual(['', 'new value']);
});

it('lets the native app sign in, and does not wait for ever', async () => {
  refuseOnce('token_invalid');
  const { ask } = await start('superapp');
  // Imported after `start`, so that the spy sits on the bridge which the chain uses.
  const { MailCoreBridge } = await import('@/storage/bridge');
  // Answers within the call.
  const sendAuthError = vi
    .spyOn(MailCoreBridge.get(), 'sendAuthError')
    .mockImplementation(() => void globalThis.ExternalRouter?.GetAuthSuccess?.());
  expect((await ask()).data).toEqual(data);

  vi.useFakeTimers();
  refuseOnce('no_auth');
  sendAuthError.mockImplementation(() => undefined);
  // The handler is attached at once, or the rejection would go unhandled while the clock is being
  // advanced.
  const failure = ask().catch((error: unknown) => error);
  // Has to match SIGN_IN_TIMEOUT_MS in the auth link. The async variant also lets promises settle
  // between timers.
  await vi.advanceTimersByTimeAsync(30_000);
  expect(await failure).toMatchObject({ message: 'Sign-in timed out after 30000ms' });
});

it('starts one sign-on in the messenger for all who are refused', async () => {
  page.network.answerWith(() => jsonAnswer({ errors: [{ message: 'no_auth' }] }));
  const { ask, setupMessengerSignOn } = await start('zuntal', { 'enable-zuntal-sso': true });
  // Never settles, so the sign-on is still under way when the second refusal comes and both share
  // it.
  const redirectWithFreshSsoToken = vi.fn(() => new Promise(() => undefined));
  const reportRequestSuccess = vi.fn();
  setupMessengerSignOn({ redirectWithFreshSsoToken, reportRequestSuccess });
  // Nothing is sent again here, so both queries fail, which allSettled puts up with.
  await Promise.allSettled([ask(), ask()]);
  expect(redirectWithFreshSsoToken).toHaveBeenCalledTimes(1);
  expect(reportRequestSuccess).not.toHaveBeenCalled();
  // An answer with data counts as a success even with errors beside it, though the client still
  // rejects the query.
  page.network.answerWith(() => jsonAnswer({ data, errors: [{ message: 'partial answer' }] }));
  await ask().catch(() => undefined);
  expect(reportRequestSuccess).toHaveBeenCalledTimes(1);
});

it('asks again once its code, which a bad network has kept away, can be had', async () => {
  page.network.answerWith(() => jsonAnswer({ data }));
  // Taken before the mock is in place, so that the second call can run the real function.
  const code = await import('./cookie-sign-in-links');
  const load = vi.fn(code.createCookieSignInLinks).mockImplementationOnce(() => {
    // Thrown while the links are being loaded, this rejects the same promise that a failed import
    // would.
    throw new Error('Failed to fetch dynamically imported module');
  });
  vi.doMock('./cookie-sign-in-links', () => ({ createCookieSignInLinks: load }));
  onTestFinished(() => void vi.doUnmock('./cookie-sign-in-links'));
  const { ask } = await start();
  await expect(ask()).rejects.toThrow('Failed to fetch');
  expect((await ask()).data).toEqual(data);
});

it('marks a request that a developer wants to see banned', async () => {
  page.network.answerWith(() => jsonAnswer({ data }));
  const { ask, client } = await start();
  await client.query({ query: ListDays, context: { 'force-stalvo-ban': true } });
  // The first query has filled the cache, but `ask` goes past it, so a second request is sent,
  // without the mark.
  await ask();
  expect(getSent()).toEqual([
    'post http://localhost:3000/graphql?stalvo=blacklist',
    'post http://localhost:3000/graphql',
  ]);
});

it('tells the screens apart from the offline layer', async () => {
  page.network.answerWith(() => jsonAnswer({ data }));
  const context = { headers: { 'X-OFFLINE-CALENDAR-REQUEST': 1 } };
  for (const moreFlags of [{ 'foundation-enabled': true }, {}]) {
    const { ask, client } = await start('touch', moreFlags);
    await ask();
    await client.query({ query: ListDays, fetchPolicy: 'network-only', context });
  }
  const marks = page.network.sent.map(({ headers }) => headers.get('x-offline-calendar-request'));
  // With the flag, a screen's request gets 0 and the 1 from the context is kept. Without it
  // neither request has the header, not even the one whose context sets it.
  expect(marks).toEqual(['0', '1', undefined, undefined]);
});
